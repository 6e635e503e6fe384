// Writes the arranged frames into the character's list, in one undo step of the project.
import type { ListItem } from '../../../../common/bridge';
import { own } from '../../../../common/records';
import { U } from '../../../base/u';
import { I18N } from '../../../i18n/i18n';
import { S } from '../../../model/s';
import { _ctx, _lista, _max, _n, _pozycja, _stany, type FramesContext, isOf } from '../../frames/context';
import { _zmien } from '../../frames/edits';
import { wybierzStan } from '../../frames/state';
import { _tempoW, addItem } from '../../frames/tempo';
import { write } from '../../panel/subject';
import { isPixelArt, isTaken, standingHeight, wysokoscOdniesienia } from '../pace';
import { allRows, type ImportFrame, type ImportRow, state } from './state';

interface PlanEntry {
  stan: string;
  /** The state is to be made. */
  isNew: boolean;
  fps: number;
  klatki: ImportFrame[];
}

/** The rows that have a state, with the frames that aren't skipped. */
export const plan = (): PlanEntry[] =>
  allRows()
    .map(({ stan, fps, klatki }) => {
      const isNew = stan.startsWith('+');
      return { stan: isNew ? _n(stan.slice(1)) : stan, isNew, fps, klatki: klatki.filter(isTaken) };
    })
    .filter(({ stan, klatki }) => stan && klatki.length > 0);

/** A crouching figure has the scale that the same character got when it stood. */
function knownHeight(ctx: FramesContext, rows: readonly ImportRow[]): number | null {
  const heightOf = (id: string): number => S.mediaById(id)?.height ?? 0;
  const heights = new Set(rows.flatMap(({ klatki }) => klatki.map(({ mediaId }) => heightOf(mediaId))));
  const pictures = _lista(ctx).map((item) => own(item, ctx.F.image));
  const known = pictures.find((picture) => {
    const id = own(picture, 'mediaId');
    return Number(own(picture, 'ref')) > 0 && typeof id === 'string' && heights.has(heightOf(id));
  });
  return known ? Number(own(known, 'ref')) : null;
}

/** How high the standing character is in the pictures, px; 0 without rows. */
export function referenceHeight(ctx: FramesContext): number {
  const all = allRows();
  const meant = all.filter(({ stan }) => stan);
  const rows = meant.length > 0 ? meant : all;
  if (rows.length === 0) return 0;
  return standingHeight(rows) ?? knownHeight(ctx, rows) ?? wysokoscOdniesienia(rows);
}

export const isCrisp = (ref: number): boolean => state._opcje.ostre ?? (ref > 0 && isPixelArt(ref));

/** New frames stand in place of the old ones of their state, or behind them. */
function place(
  list: readonly ListItem[],
  isOfState: (item: ListItem) => boolean,
  added: readonly ListItem[],
  replaces: boolean,
): ListItem[] {
  const first = list.findIndex(isOfState);
  const at = first < 0 ? list.length : replaces ? first : list.findLastIndex(isOfState) + 1;
  return list.filter((item) => !replaces || !isOfState(item)).toSpliced(at, 0, ...added);
}

function frameItem(ctx: FramesContext, { stan }: PlanEntry, frame: ImportFrame, ref: number): ListItem {
  const { image, count, flip } = ctx.F;
  const { mediaId, crop, ax } = frame;
  return _pozycja(ctx, stan, {
    [image]: { mediaId, crop, ax, ref },
    ...(count && { [count]: 1 }),
    ...(flip && { [flip]: state._opcje.lustro }),
  });
}

/** The caller holds the edit. Answers how many frames there was room for. */
function writeEntry(ctx: FramesContext, entry: PlanEntry, ref: number, replaces: boolean): number {
  const { stan, isNew, fps, klatki } = entry;
  const { custom } = ctx.F;
  const list = _lista(ctx);
  const isOfState = (item: ListItem): boolean => isOf(ctx, stan, item);
  const others = replaces ? list.filter((item) => !isOfState(item)) : list;
  // The frames of other states stay.
  const added = klatki.slice(0, Math.max(0, _max(ctx) - others.length));
  const isKnown = (): boolean => _stany(ctx).some(({ value }) => value === stan);
  if (added.length === 0) return 0;
  if (isNew && custom && !isKnown()) addItem(ctx, custom.param, { [custom.name]: stan });
  if (!isKnown()) return 0;
  const items = added.map((frame) => frameItem(ctx, entry, frame, ref));
  write(ctx.clip, ctx.p.key, place(list, isOfState, items, replaces));
  if (fps > 0) _tempoW(ctx, stan, 'fps', fps);
  return added.length;
}

/** False when nothing was written: the import stays open then. */
export function importuj(): boolean {
  const entries = plan();
  const ctx = _ctx();
  if (!ctx) return false;
  if (entries.length === 0) {
    U.toast(I18N.t('pwi.nothing'), true);
    return false;
  }
  const ref = referenceHeight(ctx);
  const written = new Set<string>();
  let n = 0;
  _zmien((now) => {
    for (const entry of entries) {
      const replaces = state._opcje.zastap && !written.has(entry.stan);
      const added = writeEntry(now, entry, ref, replaces);
      if (added > 0) written.add(entry.stan);
      n += added;
    }
    if (n === 0) return;
    const { crisp, height } = now.F;
    if (crisp) write(now.clip, crisp, isCrisp(ref));
    if (height && state._height !== null) write(now.clip, height, state._height);
  });
  const left = entries.flatMap(({ klatki }) => klatki).length - n;
  if (left > 0) U.toast(I18N.t('pwi.cut', { n: left }), true);
  else U.toast(I18N.t('pwi.done', { n, s: written.size }));
  if (n > 0) wybierzStan([...written][0]);
  return n > 0;
}
