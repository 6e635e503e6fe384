// What runs through a whole clip goes on in its pieces: after a cut, nothing that has come in comes in again.
import type { Clip } from '../types';
import type { ClipTimes } from './clip-times';

/** Seconds of the whole that lie before and after this piece of it, once it was cut. */
export interface Piece {
  _before?: number;
  _after?: number;
}

/** For the record of a clip that keeps its place in the whole. */
export const pieceTimes = (recordOf: (clip: Clip) => Piece | null | undefined): ClipTimes => ({
  split(leftClip, rightClip, cut) {
    const [left, right] = [recordOf(leftClip), recordOf(rightClip)];
    if (!left || !right) return;
    right._before = (left._before ?? 0) + cut;
    left._after = (left._after ?? 0) + rightClip.duration;
  },
  shift(clip, delta) {
    const piece = recordOf(clip);
    if (piece?._before) piece._before = Math.max(0, piece._before + delta);
  },
  scale(clip, factor) {
    const piece = recordOf(clip);
    if (piece?._before) piece._before *= factor;
    if (piece?._after) piece._after *= factor;
  },
});
