// Keeps a clip that follows another in its place when its start moves: following counts from there.
import { U } from '../../base/u';
import type { Clip } from '../../model/types';
import { Preview } from '../../preview/preview';

/** How far the clip has been carried from its start to `time`, in project pixels. */
function carried(clip: Clip, time: number): { x: number; y: number } {
  const own = { ...clip.transform, x: 0, y: 0 };
  return Preview.transformAt({ ...clip, transform: own, kf: {} }, time);
}

/** For a clip whose start was at `from` and moved while its material stayed where it was. */
export function keepFollowing(clip: Clip, from: number): void {
  if (!clip.follow) return;
  const way = carried({ ...clip, start: from }, clip.start);
  for (const axis of ['x', 'y'] as const) {
    clip.transform[axis] += way[axis];
    for (const key of clip.kf[axis] ?? []) key.v += way[axis];
  }
}

/** A copy that begins at `start` and lies where the clip does. */
export function begunAt(clip: Clip, start: number): Clip {
  const copy = { ...U.deepClone(clip), start };
  keepFollowing(copy, clip.start);
  return copy;
}
