// The films that play under a widget.
import { endOf } from '../../model/clips/clip-span';
import { toAbs } from '../../model/clips/compound';
import { S } from '../../model/s';
import { isSeen } from '../../model/tracks/tracks';
import type { Clip } from '../../model/types';
import { Preview } from '../../preview/preview';

const isFilm = (clip: Clip): boolean => !clip.audioOnly && S.mediaById(clip.mediaId)?.type === 'video';

/** What is seen of a clip inside a compound clip or a plugin widget. */
function within(clip: Clip, parent: Clip): Clip {
  const start = Math.max(clip.start, parent.start);
  return { ...clip, start, duration: Math.min(endOf(clip), endOf(parent)) - start };
}

/** The film that is seen at that moment, the topmost of several. */
export function _videoAt(time: number, skipId?: string): Clip | null {
  let film: Clip | null = null;
  Preview.forEachVisual(time, (clip, _track, parent) => {
    if (clip.id !== skipId && isFilm(clip)) film = parent ? within(clip, parent) : clip;
  });
  return film;
}

/** All films that are seen at any time, the topmost first. */
const films = (): Clip[] =>
  S.project.tracks
    .filter(isSeen)
    .flatMap(({ clips }) => clips)
    .flatMap((clip) =>
      S.isCompound(clip) ? clip.children.map((child) => within(toAbs(clip, child), clip)).toReversed() : clip,
    )
    .filter(isFilm);

/**
 * Seconds of recording between two moments of the timeline: the topmost film decides how fast they pass, and where
 * none is seen they pass as always.
 */
export function _realElapsed(from: number, to: number): number {
  const under = films().filter((film) => film.start < to && endOf(film) > from);
  const edges = under.flatMap((film) => [film.start, endOf(film)]).filter((t) => t > from && t < to);
  const points = [from, ...edges.toSorted((a, b) => a - b), to];
  return points.slice(1).reduce((sum, end, i) => {
    const middle = (points[i] + end) / 2;
    const film = under.find(({ start, duration }) => start <= middle && middle < start + duration);
    const rate = film?.freeze ? 0 : film?.speed || 1;
    return sum + Math.max(0, end - points[i]) * rate;
  }, 0);
}
