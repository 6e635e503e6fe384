// Lets the pieces of a text go on as the whole did: words that stand are not typed again after a cut.
import type { ClipTimes } from '../model/clips/clip-times';

export const textTimes: ClipTimes = {
  split({ text: left }, { text: right, duration }, cut) {
    if (!left || !right) return;
    right._before = (left._before ?? 0) + cut;
    left._after = (left._after ?? 0) + duration;
  },
  shift({ text }, delta) {
    if (text?._before) text._before = Math.max(0, text._before + delta);
  },
  scale(clip, factor) {
    const { _before = 0, _after = 0 } = clip.text ?? {};
    if (clip.text && _before + _after > 0)
      clip.text = { ...clip.text, _before: _before * factor, _after: _after * factor };
  },
};
