// The blocks of dragged clips follow the mouse without a redraw of the timeline.
import { el } from '../../base/window/elements';
import { S } from '../../model/s';
import type { Clip, TimelineTrack } from '../../model/types';
import { placeBlock } from '../view/block-place';
import { timeToX } from '../view/scale';
import { state } from '../state';

export const rowOf = (track: TimelineTrack): HTMLElement =>
  state.els.tracks.children[S.project.tracks.indexOf(track)] as HTMLElement;

/** For the clip under the mouse. */
export function _liveUpdate(clip: Clip, block: HTMLElement): void {
  placeBlock(block, clip);
  block.classList.add('dragging');
}

/** Carries many blocks along at once. */
interface Carrier {
  /** `seconds` from where the clips were when the carrier was made. */
  moveTo(seconds: number): void;
  remove(): void;
}

/** In each row the blocks lie in one box: moving that draws and lays out none of them anew. */
export function carry(clips: readonly Clip[]): Carrier {
  const starts = new Map(clips.map(({ id, start }) => [id, start]));
  const boxes = new Map<Element, HTMLElement>();

  /** Asked at every step, because a redraw makes the blocks anew; clips far from the view have none. */
  function takeBlocks(): void {
    for (const block of state.els.tracks.querySelectorAll<HTMLElement>('.track-row > .clip')) {
      const start = starts.get(block.dataset.clip ?? '');
      if (start === undefined) continue;
      const row = block.parentElement!;
      const box = boxes.get(row) ?? el('div', 'clip-carrier');
      boxes.set(row, box);
      if (!box.isConnected) row.append(box);
      block.style.left = `${timeToX(start)}px`;
      box.append(block);
    }
  }

  return {
    moveTo(seconds) {
      takeBlocks();
      for (const box of boxes.values()) box.style.translate = `${timeToX(seconds)}px`;
    },
    remove() {
      for (const box of boxes.values()) box.remove();
    },
  };
}
