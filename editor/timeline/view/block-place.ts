// The blocks of clips on screen, and where each lies on its row.
import type { Clip } from '../../model/types';
import { state } from '../state';
import { timeToX } from './scale';

/** Pixels. */
const MIN_WIDTH = 6;

export function placeBlock(block: HTMLElement, { start, duration }: Pick<Clip, 'start' | 'duration'>): void {
  block.style.left = `${timeToX(start)}px`;
  block.style.width = `${Math.max(MIN_WIDTH, timeToX(duration))}px`;
}

export const _clipNode = (clip: Clip): HTMLElement | null =>
  state.els.tracks.querySelector<HTMLElement>(`.clip[data-clip="${CSS.escape(clip.id)}"]`);
