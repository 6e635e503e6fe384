// Keeps censors on their films up to the edges of these, and while a transition moves or fades them.
import { clamp } from '../../base/values/numbers';
import { endOf, isActive, LAST_MOMENT } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import { isSeen } from '../../model/tracks/tracks';
import type { Clip, ClipEntry, Keyframe } from '../../model/types';
import { filmsUnder, hasFilm, partsOf } from './films-under';

/** Seconds by which a censor may miss the edge of the film that it was placed for. */
export const AT_EDGE = 0.1;

type Edge = 'start' | 'end';

/** Whether the censor hides something then, or did so a moment before or after. */
export const isNearby = (censor: Clip, time: number): boolean =>
  censor.start - AT_EDGE < time && time < endOf(censor) + AT_EDGE;

/** The clips whose films lie under a censor at its moment nearest to `time`, the topmost first. */
function clipsUnder({ clip: censor, track }: ClipEntry, time: number): Clip[] {
  const nearest = clamp(time, censor.start, endOf(censor) - LAST_MOMENT);
  const films = partsOf(censor).flatMap((field) => filmsUnder(field, track, nearest));
  return films.map(({ record, parent }) => parent ?? record);
}

/** The clip begun and ended so many seconds beside its own times; in between it looks as before. */
function longer(clip: Clip, before: number, after: number): Clip {
  const speed = clip.speed || 1;
  const later = (keys: Keyframe[]): Keyframe[] => keys.map((key) => ({ ...key, t: key.t + before }));
  return {
    ...clip,
    start: clip.start - before,
    duration: before + clip.duration + after,
    in: clip.in - before * speed,
    kf: Object.fromEntries(Object.entries(clip.kf ?? {}).map(([name, keys]) => [name, later(keys)])),
    children: clip.children?.map((child) => longer(child, before * speed, after * speed)) ?? null,
  };
}

/** The censor as if it had been placed up to the edge of the film that it only just misses. */
function upTo(edge: Edge, film: Clip, censor: Clip): Clip {
  const missing = edge === 'start' ? censor.start - film.start : endOf(film) - endOf(censor);
  if (missing <= 0 || missing >= AT_EDGE) return censor;
  return edge === 'start' ? longer(censor, missing, 0) : longer(censor, 0, missing);
}

/** A censor that begins or ends a few frames beside a film hides these too. `clips` lie beside it; null for all others. */
export function heldAtEdge(censor: Clip, time: number, clips: () => Clip[]): Clip | null {
  if (!isNearby(censor, time) || !S.isCensor(censor)) return null;
  const edge = time < censor.start ? 'start' : 'end';
  const film = clips().find(
    (clip) =>
      isActive(clip, time) && hasFilm(clip) && isNearby(censor, edge === 'start' ? clip.start : endOf(clip)),
  );
  return film ? upTo(edge, film, censor) : null;
}

/** A censor, and all clips under it at a time. */
type Over = ClipEntry & { under: Clip[] };

/** The lowest first. Of a film that has ended those that it ended with. */
function censorsOver(film: Clip, now: number): Over[] {
  const time = Math.min(now, endOf(film) - LAST_MOMENT);
  return S.project.tracks
    .toReversed()
    .filter(isSeen)
    .flatMap((track) => track.clips.map((clip) => ({ clip, track })))
    .filter(({ clip }) => isNearby(clip, time) && S.isCensor(clip))
    .map((entry) => ({ ...entry, under: clipsUnder(entry, time) }))
    .filter(({ under }) => under.includes(film));
}

/** Something of it is hidden when it ends: what comes after that in its file must not be shown. */
export const endsCensored = (film: Clip): boolean => censorsOver(film, Infinity).length > 0;

/** Something else lies under it, which it hides where it lies. */
function hidesMore({ track, under }: Over, film: Clip, time: number): boolean {
  const { tracks } = S.project;
  const row = tracks.findIndex(({ clips }) => clips.includes(film));
  const between = tracks.slice(tracks.indexOf(track) + 1, row).filter(isSeen);
  return (
    under.some((clip) => clip !== film) ||
    between.some(({ clips }) => clips.some((clip) => isActive(clip, time) && !S.isCensor(clip)))
  );
}

/**
 * The clip with the censors over it, as the compound clip that the user could make of them; without any the clip itself.
 * `carried` takes in the censors that needn't be drawn by themselves.
 */
export function withCensors(film: Clip, edge: Edge, time: number, carried: Set<Clip>): Clip {
  const over = censorsOver(film, edge === 'end' ? Infinity : time);
  if (over.length === 0) return film;
  for (const one of over) if (!hidesMore(one, film, time)) carried.add(one.clip);
  const { id, start, duration, blend, transition } = film;
  const children = [{ ...film, blend: 'normal' }, ...over.map(({ clip }) => upTo(edge, film, clip))];
  return {
    ...S.makeClip(null, start, duration),
    id: `${id} censored`,
    type: 'compound',
    blend,
    transition,
    children: children.map((child) => ({ ...child, start: child.start - start })),
  };
}
