// How large texts are, and the scale at which new ones fit into the frame.
import { workBuffer } from '../../base/surface';
import type { TextData } from '../../model/types';
import { backgroundReach, heightOf } from '../painting/backgrounds';
import { anchorShift } from '../painting/paint';
import { readText } from '../read';

/** Of the frame's width. */
const WIDEST = 0.9;

const ruler = workBuffer();

/** Of the longest line with its background, in px. */
export const widthOf = (text: TextData): number =>
  2 * (anchorShift(ruler(1, 1), text) + backgroundReach(text));

/** Of all its lines with their backgrounds, in px. */
export function sizeOf(stored: TextData): { w: number; h: number } {
  const text = readText(stored);
  const { length } = text.content.split('\n');
  return { w: widthOf(text), h: heightOf(text) + (length - 1) * text.size * text.lineHeight };
}

/** One for all texts, as those of a pair keep their proportions; a pair's distances shrink with it. */
export function fittingScale(texts: TextData[], frameWidth: number, largest = 1): number {
  return Math.min(largest, (WIDEST * frameWidth) / Math.max(...texts.map(widthOf)));
}
