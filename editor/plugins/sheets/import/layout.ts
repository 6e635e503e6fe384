// Finds the frames of a sheet, and makes rows of them.
import { clamp } from '../../../base/values/numbers';
import { I18N } from '../../../i18n/i18n';
import { _ctx, _stany } from '../../frames/context';
import { framesIn, knownAnalysis } from '../analyses';
import { LPC_RZEDY, ulozCalosc, wykryjSiatke } from '../grid';
import { czystaNazwa, rodzaj, zgadnijStan } from '../names';
import { tempoCyklu } from '../pace';
import type { SheetRow } from '../types';
import { step } from './history';
import { _kl, type FoundFrame, type ImportRow, type SheetSource, state } from './state';

/** The character's state that a row may be for; new ones only where the user can make some. */
export function proposeState(name: string, kind: string | null): string {
  const ctx = _ctx();
  if (!ctx) return '';
  const proposed = zgadnijStan(name, _stany(ctx), ctx.F.guess, kind);
  return proposed.startsWith('+') && !ctx.F.custom ? '' : proposed;
}

type Named = Pick<ImportRow, 'nazwa' | 'rodzaj'> & { klatki: FoundFrame[] };

function namedRows({ nazwa: title, uklad, lpc, _surowe: found }: SheetSource): Named[] {
  const nazwa = czystaNazwa(title) || I18N.t('pwi.anim');
  const whole = { nazwa, rodzaj: rodzaj(title) };
  if (found.length === 0) return [];
  if (uklad !== 'rzedy')
    return [{ ...whole, klatki: ulozCalosc(found, uklad === 'kolumny') as FoundFrame[] }];
  return found.map(({ r, klatki }, i) => {
    const n = r ?? i;
    if (lpc) return { nazwa: I18N.t('pwi.row', { n: n + 1 }), rodzaj: LPC_RZEDY.get(n) ?? null, klatki };
    if (found.length === 1) return { ...whole, klatki };
    return { nazwa: I18N.t('pwi.row', { n: n + 1 }), rodzaj: null, klatki };
  });
}

/** In the same layout, rows keep the states and speeds of those that were in their places. */
function _uloz(source: SheetSource): void {
  const { uklad, lpc, wiersze } = source;
  const before = source._ukladByl === uklad ? wiersze : [];
  const rows = namedRows(source);
  source.wiersze = rows.map(({ nazwa, rodzaj: kind, klatki }, i) => {
    const isMeant = kind !== null || (rows.length === 1 && !lpc);
    const { stan, fps } = before[i] ?? { stan: isMeant ? proposeState(nazwa, kind) : '', fps: 0 };
    return {
      nazwa,
      rodzaj: kind,
      // The other rows of such a sheet look into other directions.
      stan: lpc && !kind ? '' : stan,
      fps: fps || tempoCyklu(klatki.length, kind),
      klatki: klatki.map(_kl),
    };
  });
  source._ukladByl = uklad;
}

/** Times the usual width of its row. */
const TWO_FRAMES = 1.8;

function hasGlued({ klatki }: SheetRow): boolean {
  const widths = klatki.map(({ crop: [, , w] }) => w).toSorted((a, b) => a - b);
  return widths.length > 1 && widths.at(-1)! > TWO_FRAMES * widths[Math.floor(widths.length / 2)];
}

/** Finds the frames of a sheet anew. */
export function _przelicz(source: SheetSource): void {
  const { mediaId, url, tryb, kol, wier } = source;
  const analysis = knownAnalysis(mediaId);
  if (!analysis) return;
  const { m, W, H } = analysis;
  const found = tryb === 'siatka' ? wykryjSiatke(m, W, H, kol, wier) : framesIn(analysis);
  source.sklejone = tryb === 'auto' && found.some(hasGlued);
  source._surowe = found.map((row) => ({
    ...row,
    klatki: row.klatki.map((frame) => ({ ...frame, mediaId, url })),
  }));
  _uloz(source);
}

/** The frames that were selected may be gone. */
const renew = (change: () => void): void =>
  step(() => {
    state._zazn = new Set();
    change();
  });

export const ustawTryb = (source: SheetSource, tryb: SheetSource['tryb']): void =>
  renew(() => {
    source.tryb = tryb;
    _przelicz(source);
  });

export const MOST_CELLS = 200;

export const ustawSiatke = (source: SheetSource, side: 'kol' | 'wier', value: number): void =>
  renew(() => {
    source[side] = clamp(Math.round(value) || 1, 1, MOST_CELLS);
    _przelicz(source);
  });

export const ustawUklad = (source: SheetSource, uklad: SheetSource['uklad']): void =>
  renew(() => {
    source.uklad = uklad;
    _uloz(source);
  });
