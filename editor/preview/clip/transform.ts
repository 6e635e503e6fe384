// Where a clip lies at a time: its own place, its keyframes, and the clip that it follows.
import { U } from '../../base/u';
import { endOf } from '../../model/clips/clip-span';
import { KF } from '../../model/keyframes';
import { constantOf } from '../../model/prop-access';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import type { PlacedAt } from '../types';

/** A clip may follow one that follows another; this also ends clips that follow each other in a circle. */
const LONGEST_CHAIN = 3;

/** `time` in seconds of the timeline. */
export const transformAt = (clip: Clip, time: number): PlacedAt => placeInChain(clip, time, 0);

function placeInChain(clip: Clip, time: number, depth: number): PlacedAt {
  const isKeyed = KF.hasAny(clip);
  const place = {} as PlacedAt;
  for (const field of KF.props) {
    const constant = constantOf(clip, field);
    place[field] = isKeyed ? KF.value(clip, field, time - clip.start, constant) : constant;
  }
  const leader = clip.follow && depth < LONGEST_CHAIN ? S.findClip(clip.follow)?.clip : undefined;
  if (leader) {
    const within = (t: number) => U.clamp(t, leader.start, endOf(leader));
    const now = placeInChain(leader, within(time), depth + 1);
    const before = placeInChain(leader, within(clip.start), depth + 1);
    place.x += now.x - before.x;
    place.y += now.y - before.y;
  }
  return place;
}
