// Where a clip's block lies on its row.
import type { Clip } from '../../model/types';
import { timeToX } from './scale';

/** Pixels. */
const MIN_WIDTH = 6;

export function placeBlock(block: HTMLElement, { start, duration }: Pick<Clip, 'start' | 'duration'>): void {
  block.style.left = `${timeToX(start)}px`;
  block.style.width = `${Math.max(MIN_WIDTH, timeToX(duration))}px`;
}
