// The selected keys.
import { redraw } from '../../base/redraw';
import type { Clip, Keyframe } from '../../model/types';
import { keys, propsFor } from '../properties';
import { type ChosenKey, editedClip, state } from '../state';

const SAME_TIME = 1e-6;

/** Keys, each with its property. */
export type Chosen = Map<Keyframe, string>;

/**
 * Times that differ by rounding errors give the same whole number, which can serve as a key of a
 * map: 2 s becomes 2000000.
 */
const momentOf = ({ t }: Pick<Keyframe, 't'>): number => Math.round(t / SAME_TIME);

/** The selected keys that are there. A tracked motion has thousands. */
export function chosenKeys(clip: Clip | null): Chosen {
  // The selection holds properties and times, not the keys themselves, so they are looked up here.
  // The keys of a property are indexed once, which avoids a search through the whole list for each
  // entry.
  const chosen: Chosen = new Map();
  if (!clip) return chosen;
  const byMoment = new Map<string, Map<number, Keyframe>>();
  for (const entry of state.sel) {
    const { p } = entry;
    if (!byMoment.has(p)) byMoment.set(p, new Map(keys(clip, p).map((key) => [momentOf(key), key])));
    const key = byMoment.get(p)!.get(momentOf(entry));
    // Entries whose key is gone are left out of the answer, while `state.sel` itself stays
    // unchanged.
    if (key) chosen.set(key, p);
  }
  return chosen;
}

export function select(chosen: Iterable<[Keyframe, string]>): void {
  // The times are copied: whoever moves keys has to select them again, or the selection points to
  // where they were.
  state.sel = Array.from(chosen, ([{ t }, p]) => ({ p, t }));
  redraw('keyframes');
}

const allOf = (clip: Clip, p: string): [Keyframe, string][] => keys(clip, p).map((key) => [key, p]);

export function selectAll(): void {
  const clip = editedClip();
  if (clip) select(propsFor(clip).flatMap((p) => allOf(clip, p)));
}

export function selectProp(p: string): void {
  const clip = editedClip();
  if (!clip) return;
  state.focus = p;
  select(allOf(clip, p));
}

export const clearSel = (): void => select([]);

export const isSame = (a: ChosenKey, b: ChosenKey): boolean => a.p === b.p && momentOf(a) === momentOf(b);
