// The scale at which new texts fit into the frame.
import type { TextData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { backgroundReach } from '../painting/backgrounds';
import { anchorShift } from '../painting/paint';

/** Of the frame's width. */
const WIDEST = 0.9;

/** One for all texts, as those of a pair keep their proportions; a pair's distances shrink with it. */
export function fittingScale(g: Ctx, texts: TextData[], frameWidth: number, largest = 1): number {
  const widths = texts.map((text) => 2 * (anchorShift(g, text) + backgroundReach(text)));
  return Math.min(largest, (WIDEST * frameWidth) / Math.max(...widths));
}
