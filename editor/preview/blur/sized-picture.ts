// A clip's picture on its way into the frame.
import { workBuffers } from '../../base/surface';
import type { Drawable } from '../types';

/** Pixels; graphics cards take no longer surfaces. A project file may stretch a picture without end. */
export const LONGEST = 16_384;

/** A picture and the size at which it is drawn. */
export interface SizedPicture {
  picture: Drawable;
  sw: number;
  sh: number;
  dw: number;
  dh: number;
}

const copyBuffer = workBuffers();

/**
 * The picture as a canvas with no more pixels than are drawn, to be drawn more than once: a film's frame is converted
 * every time. `unit` is the number of surface pixels in one unit of `dw`. With a low `quality` fine patterns flicker in
 * small copies.
 */
export function copied(
  shown: SizedPicture,
  unit: number,
  quality: ImageSmoothingQuality = 'medium',
): SizedPicture & { picture: HTMLCanvasElement } {
  const { picture, sw, sh, dw, dh } = shown;
  const width = Math.round(Math.min(sw, dw * unit));
  const height = Math.round(Math.min(sh, dh * unit));
  if (picture instanceof HTMLCanvasElement && width === sw && height === sh) return { ...shown, picture };
  const g = copyBuffer(width, height);
  if (sw >= 2 * width) g.imageSmoothingQuality = quality;
  g.drawImage(picture, 0, 0, g.canvas.width, g.canvas.height);
  return { picture: g.canvas, sw: g.canvas.width, sh: g.canvas.height, dw, dh };
}
