// The blocks of dragged clips follow the mouse without a redraw of the timeline.
import { S } from '../model/s';
import type { Clip, TimelineTrack } from '../model/types';
import { placeBlock } from './block-place';
import { state } from './state';

/** Asked at every step, because a redraw makes the blocks anew; clips far from the view have none. */
export const blocksOf = (clips: readonly Clip[]): [Clip, HTMLElement][] => {
  const moving = new Map(clips.map((clip) => [clip.id, clip]));
  return [...state.els.tracks.querySelectorAll<HTMLElement>('.clip')].flatMap((block) => {
    const clip = moving.get(block.dataset.clip ?? '');
    return clip ? [[clip, block]] : [];
  });
};

export const rowOf = (track: TimelineTrack): HTMLElement =>
  state.els.tracks.children[S.project.tracks.indexOf(track)] as HTMLElement;

/** For the clip under the mouse. */
export function _liveUpdate(clip: Clip, block: HTMLElement): void {
  placeBlock(block, clip);
  block.classList.add('dragging');
}
