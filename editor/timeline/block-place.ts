// Where a clip's block lies on its row.
import type { Clip } from '../model/types';
import { timeToX } from './scale';

/** Pixels, like the other. */
const MIN_WIDTH = 6;
/** Below this width handles would cover the whole block, and texts would be cut to nothing. */
const NARROW = 28;

export function placeBlock(block: HTMLElement, { start, duration }: Pick<Clip, 'start' | 'duration'>): void {
  const width = Math.max(MIN_WIDTH, timeToX(duration));
  block.style.left = `${timeToX(start)}px`;
  block.style.width = `${width}px`;
  block.classList.toggle('narrow', width < NARROW);
}
