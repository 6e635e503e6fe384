// The films that play under a widget.
import { endOf } from '../../model/clips/clip-span';
import { toAbs } from '../../model/clips/compound';
import { S } from '../../model/s';
import { isSeen } from '../../model/tracks/tracks';
import type { Clip } from '../../model/types';

const isFilm = (clip: Clip): boolean =>
  clip.type !== 'text' && !clip.audioOnly && S.mediaById(clip.mediaId)?.type === 'video';

interface Stretch {
  from: number;
  to: number;
  /** Seconds of the recording in one second of the timeline. */
  rate: number;
}

function stretch(clip: Clip, within: Clip): Stretch {
  const [from, to] = [Math.max(clip.start, within.start), Math.min(endOf(clip), endOf(within))];
  return { from, to, rate: clip.freeze ? 0 : clip.speed || 1 };
}

/** All that is seen, the topmost first. */
const stretches = (): Stretch[] =>
  S.project.tracks
    .filter(isSeen)
    .flatMap(({ clips }) => clips)
    .flatMap((clip) => {
      const films = S.isCompound(clip)
        ? clip.children.map((child) => toAbs(clip, child)).toReversed()
        : [clip];
      return films.filter(isFilm).map((film) => stretch(film, clip));
    });

/** Seconds of recording between two moments of the timeline: the topmost film decides, without one time runs as always. */
export function _realElapsed(_clip: Clip, from: number, to: number): number {
  const films = stretches().filter((film) => film.from < to && film.to > from);
  const inside = films.flatMap((film) => [film.from, film.to]).filter((t) => t > from && t < to);
  const points = [from, ...inside.toSorted((a, b) => a - b), to];
  return points.slice(1).reduce((sum, end, i) => {
    const start = points[i];
    const middle = (start + end) / 2;
    const rate = films.find((film) => film.from <= middle && middle < film.to)?.rate ?? 1;
    return sum + Math.max(0, end - start) * rate;
  }, 0);
}
