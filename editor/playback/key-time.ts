// The time at which keys are written and read.
import { frameIndex } from '../base/values/numbers';
import { editTime, projectFps } from './shown-time';

/** While something is dragged the film may play on; one drag must not leave a key in every frame. */
let heldTime: number | null = null;

/** The playhead may stand between two frames, where a key would come too late for the picture. */
function shownFrame(): number {
  const fps = projectFps();
  return frameIndex(editTime(), fps) / fps;
}

/** The start of the frame that is shown. */
export const keyTime = (): number => heldTime ?? shownFrame();

export const holdKeyTime = (): void => void (heldTime = shownFrame());
export const freeKeyTime = (): void => void (heldTime = null);
