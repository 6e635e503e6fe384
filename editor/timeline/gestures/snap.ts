// What the edges of clips and the playhead snap to.
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { xToTimeRaw } from '../view/scale';
import { state } from '../state';

/** Screen pixels. */
const RADIUS = 8;

const clipEdges = (exclude: Clip | null): number[] =>
  S.project.tracks.flatMap(({ clips }) =>
    clips.flatMap((clip) => (clip === exclude ? [] : [clip.start, endOf(clip)])),
  );

/** The candidate within reach that is nearest, the first of equally near ones. */
function nearest(time: number, candidates: readonly number[]): number | undefined {
  if (!state.snap) return undefined;
  let found: number | undefined;
  let distance = xToTimeRaw(RADIUS);
  for (const candidate of candidates) {
    const away = Math.abs(candidate - time);
    if (away >= distance) continue;
    found = candidate;
    distance = away;
  }
  return found;
}

/** Times to snap to while `exclude` is moved or trimmed; taken once, at the press. */
export const _snapPoints = (exclude: Clip | null): number[] =>
  state.snap ? [0, Playback.editTime(), ...clipEdges(exclude)] : [];

export const _snapVal = (time: number, points: readonly number[]): number => nearest(time, points) ?? time;

/** The start at which one of the clip's two edges meets the nearest point. */
export const _snapClip = (start: number, duration: number, points: readonly number[]): number =>
  nearest(
    start,
    points.flatMap((point) => [point, point - duration]),
  ) ?? start;

/** Exactly onto an edge in reach, else onto the project's grid of frames. */
export const _snapPlayhead = (time: number, noSnap: boolean): number =>
  (noSnap ? undefined : nearest(time, [0, ...clipEdges(null)])) ?? Playback.toFrame(time);
