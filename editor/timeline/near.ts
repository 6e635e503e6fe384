// Fills blocks once they are near the view, since a long film has thousands of them.
import type { Clip } from '../model/types';
import { timeToX } from './scale';
import { state } from './state';

/** Stands in for the width of a view that isn't laid out, in pixels. */
const VIEW_WIDTH = 2000;
/** Blocks are filled this share of the view's width before they come into sight. */
const AHEAD = 0.25;

interface Waiting {
  clip: Clip;
  fill: () => void;
}

const waiting = new Map<HTMLElement, Waiting>();
let scheduled = false;

/** The part of the content that is in view or up to `ahead` views away, in pixels. */
export function nearView(ahead: number): { from: number; to: number } {
  const { clientWidth, scrollLeft } = state.els.scroll;
  const view = clientWidth || VIEW_WIDTH;
  return { from: scrollLeft - ahead * view, to: scrollLeft + (1 + ahead) * view };
}

export function fillNow(block: HTMLElement): void {
  const fill = waiting.get(block)?.fill;
  waiting.delete(block);
  fill?.();
}

/** Also called while scrolling. */
export function fillNear(): void {
  scheduled = false;
  const { from, to } = nearView(AHEAD);
  for (const [block, { clip }] of waiting) {
    // Blocks live until the next redraw only.
    if (!block.isConnected) waiting.delete(block);
    else if (timeToX(clip.start) < to && timeToX(clip.start + clip.duration) > from) fillNow(block);
  }
}

/** Waits at least until the running code has ended, which may still scroll the view. */
export function fillWhenNear(block: HTMLElement, clip: Clip, fill: () => void): void {
  waiting.set(block, { clip, fill });
  if (scheduled) return;
  scheduled = true;
  queueMicrotask(fillNear);
}
