// Keeps clips that follow others in their places when a start moves: following counts from there.
import { deepClone } from '../../base/values/deep-clone';
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Preview } from '../../preview/preview';

/** How far the clip has been carried from its start to `time`, in project pixels. */
function carried(clip: Clip, time: number): { x: number; y: number } {
  const own = { ...clip.transform, x: 0, y: 0 };
  return Preview.transformAt({ ...clip, transform: own, kf: {} }, time);
}

function shift(clip: Clip, way: { x: number; y: number }): void {
  for (const axis of ['x', 'y'] as const) {
    clip.transform[axis] += way[axis];
    for (const key of clip.kf[axis] ?? []) key.v += way[axis];
  }
}

/** For a clip whose start was at `from` and moved while its material stayed where it was. */
export function keepFollowing(clip: Clip, from: number): void {
  if (clip.follow) shift(clip, carried({ ...clip, start: from }, clip.start));
}

/** `trim` moves the clip's start. What follows the clip stays where it was as long as the rest of it is shown. */
export function keepFollowers(clip: Clip, trim: () => void): void {
  const followers = S.project.tracks.flatMap(({ clips }) =>
    clips.filter((other) => other.follow && other !== clip),
  );
  const end = endOf(clip);
  const before = followers.map((follower) => Preview.transformAt(follower, end));
  trim();
  followers.forEach((follower, i) => {
    const { x, y } = Preview.transformAt(follower, end);
    shift(follower, { x: before[i].x - x, y: before[i].y - y });
  });
}

/** For a clip that came in place of `before` with another start, or with a leader that has another one. */
export function keepPlace(clip: Clip, before: Clip): void {
  const leader = clip.follow && S.findClip(clip.follow)?.clip;
  if (!leader) return;
  const time = Math.max(clip.start, leader.start);
  const [was, is] = [before, clip].map((one) => Preview.transformAt(one, time));
  shift(clip, { x: was.x - is.x, y: was.y - is.y });
}

/** A copy that begins at `start` and lies where the clip does. */
export function begunAt(clip: Clip, start: number): Clip {
  const copy = { ...deepClone(clip), start };
  keepFollowing(copy, clip.start);
  return copy;
}
