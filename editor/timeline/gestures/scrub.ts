// Moves the playhead with the mouse on the ruler.
import { Playback } from '../../playback/playback';
import { _startEdgeScroll } from './edge-scroll';
import { takeTyped } from '../../base/window/elements';
import { followPointer, hasLeft } from '../../base/window/pointer';
import { xToTime } from '../view/scale';
import { _snapPlayhead } from './snap';
import { state } from '../state';

/** Alt switches snapping off. */
export const seekToMouse = (event: MouseEvent): void =>
  Playback.seek(_snapPlayhead(xToTime(event), event.altKey));

function onPress(press: PointerEvent): void {
  if (press.button !== 0) return;
  // A value of the panel becomes a key at the playhead: not at the new place.
  takeTyped();
  let latest = press;
  let isDrag = false;
  const seek = (): void => seekToMouse(latest);
  seek();
  // A click near the edge must leave the playhead where it was clicked.
  const stopScrolling = _startEdgeScroll(() => (isDrag ? latest : undefined), seek);
  followPointer((event) => {
    latest = event;
    isDrag ||= hasLeft(press, event);
    seek();
  }, stopScrolling);
}

export const wireScrubbing = (): void => state.els.ruler.addEventListener('pointerdown', onPress);
