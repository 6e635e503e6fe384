// Cuts a clip in two and divides what changes over its time.
import type { Clip, TimelineTrack } from '../model/types';

/** Cuts at `t` seconds of the timeline, inside the clip; the caller holds the edit. Returns the right piece. */
export function _splitClipAt(clip: Clip, _track: TimelineTrack, _t: number): Clip {
  // not built yet
  return clip;
}

/** Divides keyframes and other times of the clip between its pieces; `cut` counts from the left one's start. */
export function _splitKf(_left: Clip, _right: Clip, _cut: number): void {
  // not built yet
}

/** Keeps keyframes in their place of the material after the clip's start moved by `delta` seconds. */
export function _shiftKf(_clip: Clip, _delta: number): void {
  // not built yet
}

/** Clears fades and animations where the two pieces meet. */
export function _splitEdges(_left: Clip, _right: Clip): void {
  // not built yet
}
