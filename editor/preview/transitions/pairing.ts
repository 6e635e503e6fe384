// Finds the clips that transitions join: a clip that ends and the next one to begin, on whatever track.
import { endOf } from '../../model/clips/clip-span';
import { noTransition } from '../../model/clips/clips';
import { S } from '../../model/s';
import type { Clip, ClipEntry, ClipType, TimelineTrack } from '../../model/types';
import { transformAt } from '../clip/transform';
import type { TransitionPair } from '../types';

/** Seconds that the next clip may begin before the end of the first, and after it in any case. */
export const TOL = 0.05;
/** Times that differ by less are the same: sums of frame lengths carry rounding errors. */
const EPSILON = 1e-6;

const lengthOf = ({ transition }: Clip): number => transition?.duration || noTransition().duration;
/** A censor would uncover what it hides while it slides or fades. */
const hasTransition = (clip: Clip): boolean =>
  (clip.transition?.type ?? 'none') !== 'none' && !S.isCensor(clip);

const visualTracks = () => S.project.tracks.filter(({ type, hidden }) => type !== 'audio' && !hidden);

const FILMS = new Set<ClipType>(['video', 'image', 'compound']);

/** Films and pictures give way to one another; texts, logos and backgrounds lie over or under them. */
const isFilm = (clip: Clip, track?: TimelineTrack): boolean =>
  FILMS.has(clip.type) && !(track && (track.role || S.isBgTrack(track) || S.isLogoTrack(track)));

/** What ends without leaving the frame to a film that begins: a title, or a film smaller than the frame. */
const liesOver = (a: Clip, track?: TimelineTrack): boolean =>
  !isFilm(a, track) || transformAt(a, endOf(a)).scale < 1;

/** Another clip of its own track ends where this one begins. */
const continuesTrack = ({ start }: Clip, { clips }: TimelineTrack): boolean =>
  clips.some((clip) => clip.start < start && Math.abs(endOf(clip) - start) <= TOL + EPSILON);

/** The clip that the transition leads into: on the same track, else a film or picture, else what else begins. */
export function next(a: Clip): ClipEntry | null {
  if (!hasTransition(a)) return null;
  const end = endOf(a);
  const earliest = Math.max(a.start, end - TOL - EPSILON);
  const latest = end + Math.max(TOL, lengthOf(a)) + EPSILON;
  const tracks = visualTracks();
  const own = tracks.find(({ clips }) => clips.includes(a));
  let best: ClipEntry | null = null;
  let bestRank = Infinity;
  for (const track of tracks) {
    for (const clip of track.clips) {
      const { start } = clip;
      if (start <= a.start || start < earliest || start > latest || S.isCensor(clip)) continue;
      const rank = track === own ? 0 : isFilm(clip, track) ? 1 : 2;
      // It must not take the place of the film before a cut that it ends near.
      if (rank === 1 && continuesTrack(clip, track) && liesOver(a, own)) continue;
      if (rank < bestRank || (rank === bestRank && best!.clip.start - start > EPSILON)) {
        best = { clip, track };
        bestRank = rank;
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
