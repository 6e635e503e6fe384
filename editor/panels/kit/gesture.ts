// One undo step for each change in the panel, whether it's a click or a long drag.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { projectFps } from '../../playback/shown-time';
import { finishHand } from './hand';

/** While something is dragged the film may play on; one drag must not leave a key in every frame. */
let heldTime: number | null = null;

/** The playhead may stand between two frames, where a key would come too late for the picture. */
function shownFrame(): number {
  const fps = projectFps();
  return U.frameIndex(Playback.editTime(), fps) / fps;
}

/** Where keys are written and read: the start of the frame that is shown. */
export const keyTime = (): number => heldTime ?? shownFrame();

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
        heldTime = shownFrame();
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
