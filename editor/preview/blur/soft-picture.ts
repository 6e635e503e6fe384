// Wide blurs of whole pictures, many times faster than the surface's own filter.
import { workBuffer } from '../../base/surface';
import { BLUR_REACH, blurSurface, reduction } from './soft-blur';
import type { Drawable } from '../types';

/** A picture and the size at which it is drawn. */
export interface SizedPicture {
  picture: Drawable;
  sw: number;
  sh: number;
  dw: number;
  dh: number;
}

/** Pixels; a picture that reaches far out of the frame would need more, while the filter sees only the frame. */
const LARGEST = 2048 ** 2;

const buffer = workBuffer();

/**
 * The picture blurred by `radius`, with the margin into which it fades; null when that saves nothing. `unit` is
 * the number of surface pixels in one unit of `radius`, `dw` and `dh`. Lasts until the next blurred picture.
 */
export function softened(
  { picture, dw, dh }: SizedPicture,
  radius: number,
  unit: number,
): SizedPicture | null {
  const pixel = reduction(radius * unit);
  const w = Math.ceil((dw * unit) / pixel);
  const h = Math.ceil((dh * unit) / pixel);
  if (pixel < 2 || w * h > LARGEST) return null;
  const soft = (radius * unit) / pixel;
  const margin = Math.ceil(soft * BLUR_REACH);
  const g = buffer(w + 2 * margin, h + 2 * margin);
  const { canvas } = g;
  g.drawImage(picture, margin, margin, w, h);
  blurSurface(g, soft);
  return {
    picture: canvas,
    sw: canvas.width,
    sh: canvas.height,
    dw: (dw * canvas.width) / w,
    dh: (dh * canvas.height) / h,
  };
}
