// Tells when the object isn't followed though it may be seen.
import { endOf, type Span } from '../model/clips/clip-span';
import { S } from '../model/s';
import { isSeen } from '../model/tracks/tracks';
import type { Piece, Stretch } from './pieces';
import { runsOn } from './shown-now';
import type { Sample } from './types';

/** Seconds for which somebody may pass behind a tree. After a cut there may be no tree. */
const LONGEST_HIDDEN = 1;
/** Seconds between two such times that are told as one. */
const APART = 0.3;

/** When another film is seen: the object may be in it too. */
function besides(follower: Span, pieces: Piece[]): Stretch[] {
  const films = S.project.tracks
    .filter(isSeen)
    .flatMap(({ clips }) => clips)
    .filter((clip) => S.isCompound(clip) || S.mediaById(clip.mediaId)?.type === 'video');
  const starts = [...pieces.map(({ from }) => from), endOf(follower)];
  return [follower.start, ...pieces.map(({ to }) => to)]
    .map((from, i) => ({ from, to: starts[i] }))
    .filter(({ from, to }) => to - from > 1e-6 && films.some((film) => S.overlaps(from, to, film)));
}

/** When it wasn't found in its own film. */
function unseen(samples: Sample[]): Stretch[] {
  const isCut = (i: number): boolean =>
    i > 0 && i < samples.length && !runsOn(samples[i - 1].film, samples[i].film);
  return samples.flatMap(({ t: from, isWeak }, i) => {
    if (!isWeak || samples[i - 1]?.isWeak) return [];
    const next = samples.findIndex((later, j) => j > i && !later.isWeak);
    const end = next < 0 ? samples.length : next;
    const to = samples[Math.min(end, samples.length - 1)].t;
    return isCut(i) || isCut(end) || to - from >= LONGEST_HIDDEN ? [{ from, to }] : [];
  });
}

export function lostTimes(follower: Span, pieces: Piece[], samples: Sample[]): Stretch[] {
  const all = [...besides(follower, pieces), ...unseen(samples)].toSorted((a, b) => a.from - b.from);
  const told: Stretch[] = [];
  for (const { from, to } of all) {
    const last = told.at(-1);
    if (last && from - last.to < APART) last.to = Math.max(last.to, to);
    else told.push({ from, to });
  }
  return told;
}
