// Moves frames between the rows of an import, and changes rows as a whole.
import { I18N } from '../../../i18n/i18n';
import { isTaken } from '../pace';
import { step } from './history';
import { _kl, allFrames, allRows, type ImportFrame, type ImportRow, type ImportSource, state } from './state';

type Ids = ReadonlySet<number>;

/** In the order in which they are read, whatever the order of the clicks. */
const framesOf = (ids: Ids): ImportFrame[] => allFrames().filter(({ fid }) => ids.has(fid));

function take(ids: Ids): void {
  for (const row of allRows()) row.klatki = row.klatki.filter(({ fid }) => !ids.has(fid));
}

/** Removes empty rows ("sprzątaj": tidy up). */
function _sprzataj(kept?: ImportRow): void {
  for (const source of state._zr)
    source.wiersze = source.wiersze.filter((row) => row === kept || row.klatki.length > 0);
}

/** `index` is a place in the row as it stands before the move. */
export function przenies(row: ImportRow, index: number, ids: Ids = state._zazn): void {
  const moving = framesOf(ids);
  if (moving.length === 0) return;
  step(() => {
    const at = row.klatki.slice(0, index).filter(({ fid }) => !ids.has(fid)).length;
    take(ids);
    row.klatki.splice(at, 0, ...moving);
    _sprzataj(row);
    state._pod = row;
  });
}

export function nowyRzad(source: ImportSource = state._zr[0], ids: Ids = state._zazn): void {
  const klatki = framesOf(ids);
  if (klatki.length === 0) return;
  step(() => {
    const nazwa = `${I18N.t('pwi.anim')} ${allRows().length + 1}`;
    take(ids);
    const row: ImportRow = { nazwa, rodzaj: null, stan: '', fps: 0, klatki };
    source.wiersze.push(row);
    _sprzataj();
    state._pod = row;
  });
}

/** Where a row can be split: before the first selected frame, unless that begins its row. */
export function splitPlace(): { source: ImportSource; i: number; at: number } | null {
  for (const source of state._zr)
    for (const [i, { klatki }] of source.wiersze.entries()) {
      const at = klatki.findIndex(({ fid }) => state._zazn.has(fid));
      if (at >= 0) return at > 0 ? { source, i, at } : null;
    }
  return null;
}

/** Makes two rows of one. */
export function podziel(): void {
  const place = splitPlace();
  if (!place) return;
  step(() => {
    const { source, i, at } = place;
    const row = source.wiersze[i];
    const rest = { ...row, nazwa: `${row.nazwa} (2)`, stan: '', klatki: row.klatki.splice(at) };
    source.wiersze.splice(i + 1, 0, rest);
  });
}

/** Joins a row with the one above. */
export function polacz({ wiersze }: ImportSource, i: number): void {
  if (i === 0 || !wiersze[i]) return;
  step(() => {
    const [row] = wiersze.splice(i, 1);
    wiersze[i - 1].klatki.push(...row.klatki);
  });
}

export const odwroc = (row: ImportRow): void => step(() => void row.klatki.reverse());

/** There and back again ("wahadło": pendulum). */
export function wahadlo({ klatki }: ImportRow): void {
  if (klatki.length < 3) return;
  step(() => void klatki.push(...klatki.slice(1, -1).reverse().map(_kl)));
}

export const usunRzad = ({ wiersze }: ImportSource, i: number): void => step(() => void wiersze.splice(i, 1));

export const removeSource = (source: ImportSource): void =>
  step(() => void (state._zr = state._zr.filter((other) => other !== source)));

/** Each copy follows its frame, and the copies are selected. */
export function powiel(): void {
  const ids = state._zazn;
  if (framesOf(ids).length === 0) return;
  step(() => {
    const copies = new Map(framesOf(ids).map((frame) => [frame, _kl(frame)]));
    for (const row of allRows())
      row.klatki = row.klatki.flatMap((frame) => (copies.has(frame) ? [frame, copies.get(frame)!] : [frame]));
    state._zazn = new Set([...copies.values()].map(({ fid }) => fid));
  });
}

export function usunZaznaczone(): void {
  const ids = state._zazn;
  if (framesOf(ids).length === 0) return;
  step(() => {
    take(ids);
    _sprzataj();
    state._zazn = new Set();
  });
}

/** Skips frames, or takes them again when all of them are skipped. */
export function pomin(ids: Ids = state._zazn): void {
  const frames = framesOf(ids);
  if (frames.length === 0) return;
  step(() => {
    const wl = !frames.some(isTaken);
    for (const frame of frames) frame.wl = wl;
  });
}
