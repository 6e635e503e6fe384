// Keys as they are drawn: of a tracked motion there are more than pixels.
import { esc } from '../../base/window/elements';
import type { Keyframe } from '../../model/types';
import { _pct, tracksWidth } from './scale';

/** Pixels below which two keys are one mark. */
export const NEAREST = 3;

/** What a press on the mark finds out from it. */
export const keyMark = (p: string, { t }: Keyframe): string => `data-p="${esc(p)}" data-t="${t}"`;

interface DrawnKey {
  key: Keyframe;
  /** In percent of the width. */
  at: number;
  isChosen: boolean;
}

/** Those in the visible part, and up to `beyond` percent outside it; `yOf` gives the height of each in pixels. */
export function drawnKeys(
  keys: Keyframe[],
  chosen: Map<Keyframe, string>,
  beyond: number,
  yOf: (key: Keyframe) => number = () => 0,
): DrawnKey[] {
  const pixels = tracksWidth() / 100;
  const drawn: DrawnKey[] = [];
  for (const key of keys) {
    const at = _pct(key.t);
    if (at < -beyond || at > 100 + beyond) continue;
    const before = drawn.at(-1);
    const isChosen = chosen.has(key);
    const isNear = before && Math.hypot((at - before.at) * pixels, yOf(key) - yOf(before.key)) < NEAREST;
    if (!isNear) drawn.push({ key, at, isChosen });
    // The mark stands for the key that a press is to take.
    else if (isChosen && !before.isChosen) Object.assign(before, { key, isChosen });
  }
  return drawn;
}
