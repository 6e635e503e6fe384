// The blocks of dragged clips follow the mouse without a redraw of the timeline.
import { redraw } from '../base/redraw';
import { S } from '../model/s';
import type { Clip, TimelineTrack } from '../model/types';
import { Playback } from '../playback/playback';
import { placeBlock } from './block-place';
import { _clipNode } from './rename';
import { state } from './state';

const found = new WeakMap<Clip, HTMLElement>();

/** Looked up anew only after a redraw, which makes all blocks anew. */
export function blockOf(clip: Clip): HTMLElement | null {
  const known = found.get(clip);
  if (known?.isConnected) return known;
  const block = _clipNode(clip);
  if (block) found.set(clip, block);
  return block;
}

export const rowOf = (track: TimelineTrack): HTMLElement =>
  state.els.tracks.children[S.project.tracks.indexOf(track)] as HTMLElement;

/** Shows the clip's new place, and the frame that changes with it. */
export function _liveUpdate(clip: Clip, block: HTMLElement): void {
  placeBlock(block, clip);
  block.classList.add('dragging');
  if (!Playback.playing) redraw('frame');
}
