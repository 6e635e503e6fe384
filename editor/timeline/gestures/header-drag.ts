// Moves a track by dragging its header.
import { redraw } from '../../base/redraw';
import { clamp } from '../../base/values/numbers';
import { S } from '../../model/s';
import type { TimelineTrack } from '../../model/types';
import { _startEdgeScroll, rowScrollStep } from './edge-scroll';
import { followPointer, holdKeys } from '../../base/window/pointer';
import { state } from '../state';
import { _trackRange, moveTrack } from '../edits/track-place';

/** Vertical pixels before a press becomes a drag. */
const THRESHOLD = 5;

/** The index that the track gets when it is dropped at this height of the window. */
function targetAt(clientY: number, track: TimelineTrack, heads: readonly Element[]): number {
  const below = heads.findIndex((head) => {
    const { top, height } = head.getBoundingClientRect();
    return clientY < top + height / 2;
  });
  const place = below < 0 ? heads.length : below;
  // Taking the track out moves those below it up by one.
  const from = S.project.tracks.indexOf(track);
  return clamp(place > from ? place - 1 : place, ..._trackRange(track));
}

export function _trackDragStart(press: PointerEvent, track: TimelineTrack, header: HTMLElement): void {
  const isControl = (press.target as Element).closest('button, input');
  if (press.button !== 0 || isControl || S._trkGrupa(track) === 1) return;
  const heads = [...state.els.headers.children];
  const page = document.documentElement.classList;
  let latest = press;
  let target: number | undefined;

  const showTarget = (): void => {
    target = targetAt(latest.clientY, track, heads);
    const from = S.project.tracks.indexOf(track);
    heads.forEach((head, i) => {
      head.classList.toggle('drop-above', i === target && i < from);
      head.classList.toggle('drop-below', i === target && i > from);
    });
  };

  const stopScrolling = _startEdgeScroll(() => latest, showTarget, press, [rowScrollStep]);
  const clear = (): void => {
    stopScrolling();
    freeKeys();
    if (target === undefined) return;
    header.classList.remove('dragging');
    page.remove('grabbing');
    redraw('timeline');
  };
  const freeKeys = holdKeys(() => {
    letGo();
    clear();
  });
  const letGo = followPointer(
    (event) => {
      latest = event;
      if (target === undefined && Math.abs(event.clientY - press.clientY) < THRESHOLD) return;
      header.classList.add('dragging');
      page.add('grabbing');
      showTarget();
    },
    () => {
      clear();
      if (target !== undefined) moveTrack(track, target);
    },
  );
}
