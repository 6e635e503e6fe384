// Where a clip lies at a time: its own place, its keyframes, and the clip that it follows.
import { clamp } from '../../base/values/numbers';
import { endOf, inAfter } from '../../model/clips/clip-span';
import { clipsBeside } from '../../model/clips/compound';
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
  const pieces = clip.follow && depth < LONGEST_CHAIN ? leaderOf(clip, clip.follow) : [];
  if (pieces.length > 0) {
    const leaderAt = (t: number): PlacedAt => {
      const piece = pieces.findLast(({ start }) => start <= t) ?? pieces[0];
      return placeInChain(piece, clamp(t, piece.start, endOf(piece)), depth + 1);
    };
    const [now, before] = [leaderAt(time), leaderAt(clip.start)];
    place.x += now.x - before.x;
    place.y += now.y - before.y;
  }
  return place;
}

/** Seconds of rounding at a cut. */
const AT_CUT = 0.002;

/** Where one piece of a cut clip ends, the other begins, on the timeline and in their file. */
const goesOn = (piece: Clip, next: Clip): boolean =>
  next.mediaId === piece.mediaId &&
  next.type === piece.type &&
  Math.abs(next.start - endOf(piece)) < AT_CUT &&
  Math.abs(next.in - inAfter(piece, piece.duration)) < AT_CUT;

/** The followed clip and, when it was cut, the pieces that lead on after it; none when it is gone. */
function leaderOf(follower: Clip, id: string): Clip[] {
  const beside = clipsBeside(follower);
  const inside = beside.find((clip) => clip.id === id);
  const found = inside ? null : S.findClip(id);
  const leader = inside ?? found?.clip;
  if (!leader) return [];
  const besideLeader = beside.filter(({ _trackId }) => _trackId === leader._trackId);
  const row = found?.track.clips ?? besideLeader.sort((a, b) => a.start - b.start);
  const pieces = [leader];
  for (const clip of row) if (goesOn(pieces.at(-1)!, clip)) pieces.push(clip);
  return pieces;
}
