// Cuts the region with the digits out of a frame, upright and as high as the reader wants it.
import { workBuffer } from '../../../base/surface';
import { U } from '../../../base/u';
import { DigitOCR } from '../../digits/digit-ocr';
import type { Picture } from '../../digits/types';
import type { SourceRegion } from '../types';

/** Pixels; a wider region is squeezed. */
const WIDEST = 640;
const NARROWEST = 8;
/** Pixels of the frame. */
const TOO_SMALL = 2;

const cropBuffer = workBuffer({ alpha: false, willReadFrequently: true });

/** `width` and `height` are the frame's, in pixels. Null when the region is too small to hold a digit. */
export function crop(
  frame: CanvasImageSource,
  width: number,
  height: number,
  { x, y, w, h, rot }: SourceRegion,
): Picture | null {
  const [rw, rh] = [w * width, h * height];
  if (!(rw > TOO_SMALL && rh > TOO_SMALL)) return null;
  const { H } = DigitOCR;
  const W = U.clamp(Math.round((rw * H) / rh), NARROWEST, WIDEST);
  const g = cropBuffer(W, H);
  g.imageSmoothingQuality = 'high';
  g.translate(W / 2, H / 2);
  g.scale(W / rw, H / rh);
  g.rotate((-rot * Math.PI) / 180);
  g.translate(-(x * width + rw / 2), -(y * height + rh / 2));
  g.drawImage(frame, 0, 0, width, height);
  return { data: g.getImageData(0, 0, W, H).data, w: W, h: H };
}
