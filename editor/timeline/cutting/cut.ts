// Cuts a clip in two and divides what changes over its time.
import { uid } from '../../base/values/numbers';
import { inAfter } from '../../model/clips/clip-span';
import { shiftTimes, splitTimes } from '../../model/clips/clip-times';
import { noAnimation, noTransition } from '../../model/clips/clips';
import { forgetFar } from '../../model/clips/hidden-places';
import { KF } from '../../model/keyframes';
import type { Clip, Keyframe, TimelineTrack } from '../../model/types';
import { _groupMembers, isFilm } from '../edits/groups';
import { keepFollowers, keepFollowing } from '../placing/following';
import { startsFrom, straddles } from '../placing/overlap';
import { addClip, pieceOf, passFollowers } from '../placing/track-clips';

/** No command cuts closer than this to a clip's edge, in seconds: about a frame. */
export const SHORTEST_PIECE = 0.03;
/** A key this close to a cut, in seconds, gives way to the key that the cut leaves there. */
const KEY_AT_CUT = 0.001;

/** Cuts at `t` seconds of the timeline, inside the clip. Returns the right piece, on no track yet. */
export function cutInTwo(clip: Clip, t: number): Clip {
  const cut = t - clip.start;
  const right = pieceOf(clip, { start: t, duration: clip.duration - cut, in: inAfter(clip, cut) });
  _splitKf(clip, right, cut);
  _splitEdges(clip, right);
  clip.duration = cut;
  clip.transition = noTransition();
  [clip, right].forEach(forgetFar);
  return right;
}

/** The same on a track; the caller holds the edit. */
export function _splitClipAt(clip: Clip, track: TimelineTrack, t: number): Clip {
  const right = cutInTwo(clip, t);
  addClip(track, right);
  passFollowers(clip, right, t);
  divideGroup(clip.groupId, t);
  return right;
}

/** What lies behind a cut is a group of its own, unless film or sound of the group runs on across it. */
export function divideGroup(groupId: string | undefined, t: number): void {
  const members = _groupMembers(groupId);
  if (members.some((entry) => isFilm(entry) && straddles(entry.clip, t, SHORTEST_PIECE))) return;
  const own = uid();
  for (const { clip } of members) if (startsFrom(clip, t - SHORTEST_PIECE)) clip.groupId = own;
}

/** The keys before `time`, and one there with the value that they give it. */
export const keysUntil = (keys: Keyframe[], time: number, v: number): Keyframe[] => [
  ...keys.filter((key) => key.t < time - KEY_AT_CUT),
  { t: time, v },
];

/** The keys from `time` on, counted from there, behind one that holds the value at `time` and its movement. */
export function keysFrom(keys: Keyframe[], time: number, v: number): Keyframe[] {
  const e = keys.findLast((key) => key.t <= time + KEY_AT_CUT)?.e;
  const rest = keys.filter((key) => key.t > time + KEY_AT_CUT).map((key) => ({ ...key, t: key.t - time }));
  return [e ? { t: 0, v, e } : { t: 0, v }, ...rest];
}

const keyLists = (clip: Clip): [property: string, keys: Keyframe[]][] =>
  Object.entries(clip.kf ?? {}).filter(([, keys]) => keys.length > 0);

/** Divides keyframes and other times of the clip between its pieces; `cut` counts from the left one's start. */
function _splitKf(left: Clip, right: Clip, cut: number): void {
  splitTimes(left, right, cut);
  for (const [property, keys] of keyLists(left)) {
    const v = KF.value(left, property, cut, keys[0].v);
    left.kf[property] = keysUntil(keys, cut, v);
    right.kf[property] = keysFrom(keys, cut, v);
  }
  keepFollowing(right, left.start);
}

/** Keeps keyframes and what is followed in their place of the material after the clip's start moved by `delta` seconds. */
export function _shiftKf(clip: Clip, delta: number): void {
  shiftTimes(clip, delta);
  if (delta === 0) return;
  for (const [property, keys] of keyLists(clip)) {
    clip.kf[property] =
      delta < 0
        ? keys.map((key) => ({ ...key, t: key.t - delta }))
        : keysFrom(keys, delta, KF.value(clip, property, delta, keys[0].v));
  }
  keepFollowing(clip, clip.start - delta);
}

/** Takes away what lies before `t` seconds of the timeline; the caller holds the edit. */
export function trimStart(clip: Clip, t: number): void {
  const cut = t - clip.start;
  keepFollowers(clip, () => {
    clip.in = inAfter(clip, cut);
    clip.start = t;
    clip.duration -= cut;
    _shiftKf(clip, cut);
  });
}

/** Clears fades and animations where the two pieces meet. */
function _splitEdges(left: Clip, right: Clip): void {
  left.audio.fadeOut = 0;
  left.videoFade.out = 0;
  left.animOut = noAnimation(left.animOut.duration);
  right.audio.fadeIn = 0;
  right.videoFade.in = 0;
  right.animIn = noAnimation(right.animIn.duration);
}
