// A drag in the editor: Escape takes it back, and one that changes the film is a single undo step.
import { redraw } from '../../base/redraw';
import { followPointer, holdKeys } from '../../base/window/pointer';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { mayEdit } from '../operations/edit';
import { editedClip, state } from '../state';
import { _win } from '../view/parts';
import { _status } from '../view/say';

/** Pixels that a hand moves the mouse while it clicks. */
const REACH = 3;

interface Drag {
  /** It changes the film. */
  edits?: boolean;
  /** Up and down doesn't count. */
  isSideways?: boolean;
  begin?(): void;
  move(event: PointerEvent): void;
  /** Before the undo step ends. */
  end?(): void;
  /** A release without a drag. */
  click?(): void;
  /** However it has ended. */
  clear?(): void;
}

export function drag(press: PointerEvent, clip: Clip, does: Drag): void {
  const page = _win();
  const selected = state.sel;
  let begun = false;
  /** Undo puts other records in the clips' places. */
  const isGone = (): boolean => editedClip() !== clip;
  const hasLeft = ({ clientX, clientY }: PointerEvent): boolean =>
    Math.abs(clientX - press.clientX) >= REACH ||
    (!does.isSideways && Math.abs(clientY - press.clientY) >= REACH);

  function stop(): void {
    letGo();
    freeKeys();
    state._cancelDrag = null;
    _status('');
    does.clear?.();
    redraw('keyframes', 'frame');
  }

  function cancel(): void {
    stop();
    state.sel = selected;
    if (begun && does.edits && !isGone()) S.cancelGesture();
  }

  const letGo = followPointer(
    (event) => {
      if (isGone()) return stop();
      if (!begun) {
        if (!hasLeft(event)) return;
        if (does.edits && !mayEdit()) return stop();
        begun = true;
        if (does.edits) S.beginGesture();
        does.begin?.();
      }
      does.move(event);
      redraw('keyframes', 'frame');
    },
    () => {
      stop();
      if (isGone()) return;
      if (!begun) return does.click?.();
      does.end?.();
      if (!does.edits) return;
      S.endGesture();
      redraw('panel');
    },
    page,
  );
  const freeKeys = holdKeys(cancel, page);
  state._cancelDrag = cancel;
}
