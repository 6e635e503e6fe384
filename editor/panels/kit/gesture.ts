// One undo step for each change in the panel, whether it's a click or a long drag.
import { redraw } from '../../base/redraw';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { finishHand } from './hand';

/** While something is dragged the film may play on; one drag must not leave a key in every frame. */
let heldTime: number | null = null;

/** Where keys are written and read: the start of the frame that is shown. */
export const editTime = (): number => heldTime ?? Playback.editTime();

/** A change that is done at once. */
export function step(change: () => void): void {
  finishHand();
  S.beginChange();
  change();
  S.commitAfter();
}

export interface Gesture {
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
        heldTime = Playback.editTime();
      }
      change();
      redraw('frame');
    },
    end() {
      if (!isOpen) return;
      isOpen = false;
      heldTime = null;
      S.endGesture();
    },
  };
}
