// Where the pixels of a clip's picture lie in the frame: while it rests, and as it is shown with all its movements.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { _animState } from '../animations/animations';
import { _fxState, settledFx } from '../motion/motion';
import type { AnimState, MotionState } from '../types';
import { placePicture } from './placement';
import { transformAt } from './transform';

const STILL: AnimState = {
  dx: 0,
  dy: 0,
  rot: 0,
  blur: 0,
  alpha: 1,
  scale: 1,
  scaleX: 1,
  scaleY: 1,
  bright: 1,
};

function matrixOf(
  clip: Clip,
  time: number,
  { w, h, margin }: { w: number; h: number; margin?: number },
  anim: AnimState,
  motion: MotionState,
): DOMMatrix {
  const { w: W, h: H } = S.canvasSize();
  const shown = { clip, time, W, H, place: transformAt(clip, time), anim };
  const { matrix, dw, dh } = placePicture(shown, { w, h, margin }, motion);
  return matrix.scale(dw / w, dh / h).translate(-w / 2, -h / 2);
}

/** From the picture's pixels, `w` × `h` with a `margin` on every side that hangs over, to project pixels. */
export const restingMatrix = (clip: Clip, time: number, w: number, h: number, margin = 0): DOMMatrix =>
  matrixOf(clip, time, { w, h, margin }, STILL, STILL);

/** The same with its motion effect and animations. */
export const shownMatrix = (clip: Clip, time: number, w: number, h: number): DOMMatrix =>
  matrixOf(clip, time, { w, h }, _animState(clip, time), _fxState(clip, time));

/** The same without its entrance and exit. */
export const movedMatrix = (clip: Clip, time: number, w: number, h: number): DOMMatrix =>
  matrixOf(clip, time, { w, h }, STILL, _fxState(clip, time));

/** The same once it has arrived: without its entrance and exit, and with what a quick motion effect leads to. */
export const arrivedMatrix = (clip: Clip, time: number, w: number, h: number): DOMMatrix =>
  matrixOf(clip, time, { w, h }, STILL, settledFx(clip, time));
