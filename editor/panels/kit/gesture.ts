// One undo step for each change in the panel, whether it's a click or a long drag.
import { redraw } from '../../base/redraw';
import { finishHand } from '../../base/window/hand';
import { S } from '../../model/s';
import { freeKeyTime, holdKeyTime } from '../../playback/key-time';

/** A change that is done at once. */
export function step(change: () => void): void {
  finishHand();
  S.edit(change);
}

interface Gesture {
  write(change: () => void): void;
  end(): void;
}

/** A change that goes on: its undo step opens with the first `write`, and closes at the `end`. */
export function makeGesture(): Gesture {
  let isOpen = false;
  return {
    write(change) {
      if (!isOpen) {
        isOpen = true;
        S.beginGesture();
        holdKeyTime();
      }
      change();
      redraw('frame');
    },
    end() {
      if (!isOpen) return;
      isOpen = false;
      freeKeyTime();
      S.endGesture();
    },
  };
}
