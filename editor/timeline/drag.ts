// Moving and trimming clips with the mouse.
import type { Clip, TimelineTrack } from '../model/types';

/** A press on a clip's body or on one of its edges. */
export function _onClipMouseDown(
  _event: PointerEvent,
  _clip: Clip,
  _track: TimelineTrack,
  _block: HTMLElement,
): void {
  // not built yet
}
