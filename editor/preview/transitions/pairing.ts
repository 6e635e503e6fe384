// Finds the clips that transitions join: a clip that ends and the next one to begin, on whatever track.
import { endOf } from '../../model/clips/clip-span';
import { noTransition } from '../../model/clips/clips';
import { S } from '../../model/s';
import type { Clip, ClipEntry } from '../../model/types';
import type { TransitionPair } from '../types';

/** Seconds that the next clip may begin before the end of the first, and after it in any case. */
export const TOL = 0.05;
/** Times that differ by less are the same: sums of frame lengths carry rounding errors. */
const EPSILON = 1e-6;

const lengthOf = ({ transition }: Clip): number => transition?.duration || noTransition().duration;
const hasTransition = ({ transition }: Clip): boolean => (transition?.type ?? 'none') !== 'none';

const visualTracks = () => S.project.tracks.filter(({ type, hidden }) => type !== 'audio' && !hidden);

/** The clip that the transition leads into; with several at one time, the one on the same track. */
export function next(a: Clip): ClipEntry | null {
  if (!hasTransition(a)) return null;
  const end = endOf(a);
  const earliest = Math.max(a.start, end - TOL - EPSILON);
  const latest = end + Math.max(TOL, lengthOf(a)) + EPSILON;
  let best: ClipEntry | null = null;
  let bestIsBeside = false;
  for (const track of visualTracks()) {
    const isBeside = track.clips.includes(a);
    for (const clip of track.clips) {
      const { start } = clip;
      if (start <= a.start || start < earliest || start > latest) continue;
      const sooner = best ? best.clip.start - start : Infinity;
      if (sooner > EPSILON || (sooner >= -EPSILON && isBeside && !bestIsBeside)) {
        best = { clip, track };
        bestIsBeside = isBeside;
      }
    }
  }
  return best;
}

/** Seconds that the transition lasts: neither clip may be shorter. */
const window = (a: Clip, b: Clip): number => Math.min(lengthOf(a), a.duration, b.duration);

/** The timeline time until which the clip stays on screen. */
export function tailUntil(a: Clip): number {
  const b = next(a)?.clip;
  return b ? Math.max(endOf(a), b.start + window(a, b)) : endOf(a);
}

/** The transitions under way and the gaps before them; a clip is led into by one of them at a time. */
export function activeAt(time: number): TransitionPair[] {
  const pairs: TransitionPair[] = [];
  const taken = new Set<Clip>();
  for (const aTrack of visualTracks()) {
    for (const a of aTrack.clips) {
      if (!hasTransition(a) || !mayBeActive(a, time)) continue;
      const found = next(a);
      if (!found || taken.has(found.clip)) continue;
      const { clip: b, track: bTrack } = found;
      const d = window(a, b);
      const pair = { a, aTrack, b, bTrack, d };
      if (b.start <= time && time < b.start + d) pairs.push({ ...pair, p: (time - b.start) / d });
      else if (endOf(a) <= time && time < b.start) pairs.push({ ...pair, hold: true });
      else continue;
      taken.add(b);
    }
  }
  return pairs;
}

/** Spares most clips the search for the next one. */
function mayBeActive(a: Clip, time: number): boolean {
  const end = endOf(a);
  return end - 2 * TOL <= time && time <= end + 2 * Math.max(TOL, lengthOf(a)) + TOL;
}
