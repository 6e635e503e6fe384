// Keeps censors on their films while a transition moves or fades these.
import { U } from '../../base/u';
import { endOf, isActive, LAST_MOMENT } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import { isSeen } from '../../model/tracks/tracks';
import type { Clip, ClipEntry } from '../../model/types';
import { filmsUnder, partsOf, type UnderCensor } from './films-under';

/** Seconds by which a censor may miss the edge of the film that it was placed for. */
export const AT_EDGE = 0.1;

type Edge = 'start' | 'end';

/** A censor over a clip's edge, and all films under it there. */
type Over = ClipEntry & { films: UnderCensor[] };

/** The lowest first. */
function censorsOver(film: Clip, edge: Edge): Over[] {
  const at = edge === 'start' ? film.start : endOf(film) - LAST_MOMENT;
  const isNear = (clip: Clip): boolean =>
    S.isCensor(clip) && clip.start < at + AT_EDGE && endOf(clip) > at - AT_EDGE;
  return S.project.tracks
    .toReversed()
    .filter(isSeen)
    .flatMap((track) => track.clips.filter(isNear).map((clip) => ({ clip, track })))
    .map(({ clip, track }) => {
      const time = U.clamp(at, clip.start, endOf(clip) - LAST_MOMENT);
      return { clip, track, films: partsOf(clip).flatMap((field) => filmsUnder(field, track, time)) };
    })
    .filter(({ films }) => films.some(({ record, parent }) => (parent ?? record) === film));
}

/** Something of it is hidden when it ends: what comes after that in its file must not be shown. */
export const endsCensored = (film: Clip): boolean => censorsOver(film, 'end').length > 0;

/** Another clip under it, which it hides where it lies. */
function hidesMore({ track, films }: Over, film: Clip, time: number): boolean {
  const { tracks } = S.project;
  const row = tracks.findIndex(({ clips }) => clips.includes(film));
  const between = tracks.slice(tracks.indexOf(track) + 1, row).filter(isSeen);
  return (
    films.some(({ record, parent }) => (parent ?? record) !== film) ||
    between.some(({ clips }) => clips.some((other) => isActive(other, time) && !S.isCensor(other)))
  );
}

/**
 * The clip and the censors over its edge, as the compound clip that the user could make of them; without any the clip
 * itself. `carried` takes in the censors that needn't be drawn by themselves.
 */
export function withCensors(film: Clip, edge: Edge, time: number, carried: Set<Clip>): Clip {
  const over = censorsOver(film, edge);
  if (over.length === 0) return film;
  for (const one of over) if (!hidesMore(one, film, time)) carried.add(one.clip);
  const { id, start, duration, blend, transition } = film;
  const censors = over.map(({ clip }) =>
    // The last moment is held, also when the censor ended just before.
    edge === 'end' ? { ...clip, duration: Math.max(clip.duration, endOf(film) - clip.start) } : clip,
  );
  const children = [{ ...film, blend: 'normal' }, ...censors];
  return {
    ...S.makeClip(null, start, duration),
    id: `${id} censored`,
    type: 'compound',
    blend,
    transition,
    children: children.map((child) => ({ ...child, start: child.start - start })),
  };
}
