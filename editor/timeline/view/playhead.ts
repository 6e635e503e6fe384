// The playhead's line, and keeping it in view.
import { S } from '../../model/s';
import { timeToX } from './scale';
import { state } from '../state';

/** Room between the playhead and the edge of the view, in pixels. */
const ROOM = 40;
const ROOM_AT_START = 16;
const ROOM_AT_END = 24;

export function updatePlayhead(): void {
  // Unlike `left` it moves a layer and lays nothing out.
  state.els.playhead.style.translate = `${timeToX(S.playhead)}px`;
}

/** Whole pixels, rounded down: the browser would round up, and the next frame would scroll again. */
function scrollTo(x: number): void {
  state.els.scroll.scrollLeft = Math.max(0, Math.floor(x));
}

/** While playing the view turns like a page. */
export function followPlayhead(): void {
  const { scrollLeft, clientWidth } = state.els.scroll;
  const x = timeToX(S.playhead);
  const isAhead = x > scrollLeft + clientWidth - ROOM;
  // After a jump back near the beginning the whole beginning is shown.
  const showStart = x <= clientWidth - ROOM;
  if (isAhead || (x < scrollLeft + ROOM && !showStart)) scrollTo(x - ROOM);
  else if (x < scrollLeft + ROOM) scrollTo(0);
}

/** Without `align` the view moves only when the playhead is out of it or at its very edge. */
export function scrollToPlayhead(align?: 'start' | 'end'): void {
  const { scrollLeft, clientWidth } = state.els.scroll;
  const x = timeToX(S.playhead);
  if (align === 'start' || (!align && x < scrollLeft + ROOM_AT_START)) scrollTo(x - ROOM_AT_START);
  else if (align === 'end' || x > scrollLeft + clientWidth - ROOM_AT_END) scrollTo(x - clientWidth + ROOM);
}
