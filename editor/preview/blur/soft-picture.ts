// Blurs of whole pictures, many times faster than the surface's own filter.
import { workBuffer, workBuffers } from '../../base/surface';
import { splitBlur, splitNamed } from './filter';
import { inPieces } from './pieces';
import { BLUR_REACH, FINEST_RADIUS, reduction } from './soft-blur';
import { LONGEST, type SizedPicture } from './sized-picture';
import type { Ctx } from '../types';

/** Whether something holds for each side of a picture. */
export type Sides = Record<'left' | 'right' | 'top' | 'bottom', boolean>;

/** Surface areas. A picture that reaches far out of the frame is enlarged, and needs no more pixels than this. */
const LARGEST = 1.5;
/** Pixels; less can't be seen. */
const LEAST_RADIUS = 0.3;
/** Surface pixels from which a radius hides that the picture was blurred with half its pixels across, or fewer. */
const HALVED_FROM = 1.5;

const pictureBuffer = workBuffers();
const widenedBuffer = workBuffer();

/** A stretch of pixels and where it goes. */
type Stretch = [from: number, length: number, to: number, newLength: number];

/** What lies between two margins, and its last pixels drawn out over those where the picture goes on. */
function widened(length: number, margin: number, before: boolean, after: boolean): Stretch[] {
  // The outermost pixel may be half covered.
  const inset = length > 2 ? 1 : 0;
  const end = margin + length - inset;
  const stretches: Stretch[] = [[margin, length, margin, length]];
  if (before) stretches.push([margin + inset, 1, 0, margin + inset]);
  if (after) stretches.push([end - 1, 1, end, margin + inset]);
  return stretches;
}

/**
 * The picture through a filter that may hold blurs, and the filter that is left. It goes on beyond the sides
 * `goesOn` as if it had been larger, and fades into a margin at the others. `unit` is the number of surface pixels
 * in one unit of the filter's lengths, `dw` and `dh`. What lies beyond those sides is cut off unless `isWide`. Lasts until
 * the next blurred picture.
 */
export function softened(
  { canvas: surface }: Ctx,
  shown: SizedPicture,
  filter: string,
  unit: number,
  goesOn: Sides,
  { finest = FINEST_RADIUS, isWide = false }: { finest?: number; isWide?: boolean } = {},
): [SizedPicture, string] {
  const { radius, rest } = splitBlur(filter);
  if (radius * unit < LEAST_RADIUS) return [shown, rest];
  const areas = (shown.dw * shown.dh * unit ** 2) / (surface.width * surface.height);
  const pixel = Math.max(
    reduction(radius * unit, finest),
    radius * unit < HALVED_FROM ? 1 : 2,
    Math.sqrt(areas / LARGEST),
    (Math.max(shown.dw, shown.dh) * unit) / LONGEST,
  );
  const [w, h] = [shown.dw, shown.dh].map((length) => Math.max(1, Math.round((length * unit) / pixel)));
  // Reducing and enlarging the picture blurs it too.
  const scaling = pixel > 1 ? (3 * pixel ** 2 - 1) / 12 : 0;
  const soft = Math.sqrt(Math.max(0, (radius * unit) ** 2 - scaling)) / pixel;
  // Enough for every radius that is blurred with as many pixels: the work surfaces keep their sizes.
  const margin = Math.ceil(2 * finest * BLUR_REACH);
  const g = pictureBuffer(w + 2 * margin, h + 2 * margin);
  const { canvas } = g;
  // Less would skip pixels, and small lights would flicker.
  if (shown.sw > 2.1 * w) g.imageSmoothingQuality = 'medium';
  g.drawImage(shown.picture, margin, margin, w, h);
  const wide = widenedBuffer(canvas.width, canvas.height);
  for (const [x, width, toX, newWidth] of widened(w, margin, goesOn.left, goesOn.right)) {
    for (const [y, height, toY, newHeight] of widened(h, margin, goesOn.top, goesOn.bottom))
      wide.drawImage(canvas, x, y, width, height, toX, toY, newWidth, newHeight);
  }
  const hasNamed = splitNamed(rest).named !== '';
  const colours = hasNamed || rest === 'none' ? '' : rest;
  // Enlarged, its last pixels are mixed with those beyond them.
  const cut = isWide ? 0 : pixel > 1 ? margin - 1 : margin;
  const [left, top] = [goesOn.left ? cut : 0, goesOn.top ? cut : 0];
  const [right, bottom] = [goesOn.right ? cut : 0, goesOn.bottom ? cut : 0];
  g.reset();
  g.rect(left, top, canvas.width - left - right, canvas.height - top - bottom);
  g.clip();
  g.filter = `blur(${soft.toFixed(2)}px) ${colours}`;
  inPieces(g, () => g.drawImage(wide.canvas, 0, 0));
  const blurred = {
    picture: canvas,
    sw: canvas.width,
    sh: canvas.height,
    dw: (shown.dw * canvas.width) / w,
    dh: (shown.dh * canvas.height) / h,
  };
  return [blurred, hasNamed ? rest : 'none'];
}
