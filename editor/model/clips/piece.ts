// What runs through a whole clip goes on in its pieces: after a cut, nothing that has come in comes in again.
import type { ClipTimes } from './clip-times';

/** Seconds of the whole that lie before and after this piece of it, once it was cut. */
export interface Piece {
  _before?: number;
  _after?: number;
}

/** For clips whose record of that name keeps its place in the whole. */
export const pieceTimes = (name: 'text' | 'pw'): ClipTimes => ({
  split({ [name]: left }, { [name]: right, duration }, cut) {
    if (!left || !right) return;
    right._before = (left._before ?? 0) + cut;
    left._after = (left._after ?? 0) + duration;
  },
  shift({ [name]: piece }, delta) {
    if (piece?._before) piece._before = Math.max(0, piece._before + delta);
  },
  scale(clip, factor) {
    const { _before = 0, _after = 0 } = clip[name] ?? {};
    if (_before + _after > 0)
      Object.assign(clip, { [name]: { ...clip[name], _before: _before * factor, _after: _after * factor } });
  },
});
