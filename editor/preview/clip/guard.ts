// Keeps one clip that can't be drawn from spoiling the rest of the frame.
import type { Ctx } from '../types';

const reported = new Set<string>();

/** Too small to change how a line's corners are drawn, and exact in the surface's own numbers. */
const MARK = 2 ** -10;
const MOST_STATES = 100;

/** Draws, reports a failure once, and leaves the surface's settings as they were in any case. */
export function guarded(g: Ctx, draw: () => void): void {
  // A failed drawing may leave saved states behind. They carry the mark, so all of them are taken off.
  const outer = g.miterLimit;
  g.save();
  g.miterLimit = outer + MARK;
  try {
    draw();
  } catch (error) {
    const text = String(error);
    if (!reported.has(text)) console.warn('A clip could not be drawn:', error);
    reported.add(text);
  }
  for (let i = 0; i < MOST_STATES && g.miterLimit !== outer; i++) g.restore();
}
