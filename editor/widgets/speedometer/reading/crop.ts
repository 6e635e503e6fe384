// Cuts the region with the digits out of a frame, upright and as high as the reader wants it.
import { clamp, radians } from '../../../base/values/numbers';
import { workBuffer } from '../../../base/surface';
import { DigitOCR } from '../../digits/digit-ocr';
import { ABOVE, BESIDE } from '../../digits/sides';
import type { Picture } from '../../digits/types';
import type { SourceRegion } from '../types';

/** Pixels; a wider region is squeezed. */
const WIDEST = 640;
const NARROWEST = 8;
/** Pixels of the frame. */
const TOO_SMALL = 2;
/** For the smoothing, and the frame's pairs of pixels. */
const ROOM = 4;

const cropBuffer = workBuffer({ alpha: false, willReadFrequently: true });

type Pair = [x: number, y: number];

/** Draws only what lies around a place: all colours of a large frame would take longer to reckon than the reading. */
function drawAround(
  g: CanvasRenderingContext2D,
  frame: VideoFrame,
  [x, y]: Pair,
  [besides, above]: Pair,
): void {
  const { visibleRect, displayWidth, displayHeight } = frame;
  const { x: left, y: top, width, height } = visibleRect!;
  const [across, down] = [displayWidth / width, displayHeight / height];
  // Two pixels share a colour.
  const even = (place: number, most: number): number => 2 * Math.floor(clamp(place, 0, most) / 2);
  const [x0, x1] = [x - besides, x + besides].map((place) => even(place / across, width));
  const [y0, y1] = [y - above, y + above].map((place) => even(place / down, height));
  const [w, h] = [x1 - x0, y1 - y0];
  if (w === 0 || h === 0) return;
  const part = new VideoFrame(frame, { visibleRect: { x: left + x0, y: top + y0, width: w, height: h } });
  g.drawImage(part, x0 * across, y0 * down, w * across, h * down);
  part.close();
}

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
  const W = clamp(Math.round((rw * H) / rh), NARROWEST, WIDEST);
  const middle: Pair = [x * width + rw / 2, y * height + rh / 2];
  const turn = radians(-rot);
  const [cos, sin] = [Math.abs(Math.cos(turn)), Math.abs(Math.sin(turn))];
  const [wide, high] = [W + 2 * BESIDE, H + 2 * ABOVE];
  const [across, down] = [(rw * wide) / W, (rh * high) / H];
  const reach: Pair = [(cos * across + sin * down) / 2 + ROOM, (sin * across + cos * down) / 2 + ROOM];
  const g = cropBuffer(wide, high);
  g.imageSmoothingQuality = 'high';
  g.translate(wide / 2, high / 2);
  g.scale(W / rw, H / rh);
  g.rotate(turn);
  g.translate(-middle[0], -middle[1]);
  if (frame instanceof VideoFrame) drawAround(g, frame, middle, reach);
  else g.drawImage(frame, 0, 0, width, height);
  const pixels = (x: number, y: number, w: number, h: number): ImageDataArray =>
    g.getImageData(x, y, w, h).data;
  return { data: pixels(BESIDE, ABOVE, W, H), w: W, h: H, wide: pixels(0, 0, wide, high) };
}
