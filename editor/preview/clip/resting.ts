// Where the pixels of a clip's picture lie in the frame while the clip rests, without its animations.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import type { AnimState } from '../types';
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

/** From the picture's pixels, `w` × `h` with a `margin` on every side that hangs over, to project pixels. */
export function restingMatrix(clip: Clip, time: number, w: number, h: number, margin = 0): DOMMatrix {
  const { w: W, h: H } = S.canvasSize();
  const place = transformAt(clip, time);
  const { matrix, dw, dh } = placePicture(clip, place, STILL, STILL, w, h, W, H, margin);
  return matrix.scale(dw / w, dh / h).translate(-w / 2, -h / 2);
}
