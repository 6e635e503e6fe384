// The pictures on the sides of a box.
import { workBuffer } from '../../base/surface';
import { libraryPicture } from '../../media/library-pictures';
import type { Ctx } from '../../preview/types';
import { lastFew } from '../core/last-few';
import { fit } from '../core/pictures/kind';
import { gradientLine, type Side } from '../core/space/solid';
import { type Box, FACE_KEY } from './settings';

const MOST_TEXTURES = 24;

/** Pixels. */
const LONGEST = 1024;

/**
 * Left and right span depth by height, top and bottom width by depth. A box of 320 × 420 × 140 has
 * a left side of 140 × 420 and a top of 320 × 140.
 */
export function faceSize(side: Side, { bw, bh, bd }: Box): [width: number, height: number] {
  if (side === 'left' || side === 'right') return [bd, bh];
  return side === 'top' || side === 'bottom' ? [bw, bd] : [bw, bh];
}

/**
 * Every draw ends by reading its pixels back, which is what the option prepares the canvas for.
 */
const surface = workBuffer({ willReadFrequently: true });

/** Darker towards the edges. */
function darken(g: Ctx, width: number, height: number, strength: number): void {
  // For a side of 160 × 210 px the bands are 12.8 px deep.
  const reach = 0.08 * Math.min(width, height);
  const band = (x: number, y: number, [fromX, fromY, toX, toY]: number[], w: number, h: number): void => {
    const dark = g.createLinearGradient(fromX, fromY, toX, toY);
    dark.addColorStop(0, `rgba(0,0,0,${(0.5 * strength).toFixed(3)})`);
    dark.addColorStop(1, 'rgba(0,0,0,0)');
    g.fillStyle = dark;
    g.fillRect(x, y, w, h);
  };
  // Each gradient starts at the outer edge and fades inwards. The bands overlap in the corners,
  // which therefore get darkest.
  band(0, 0, [0, 0, reach, 0], reach, height);
  band(width - reach, 0, [width, 0, width - reach, 0], reach, height);
  band(0, 0, [0, 0, 0, reach], width, reach);
  band(0, height - reach, [0, height, 0, height - reach], width, reach);
}

/** `length` is that of its longer side, in pixels. */
function draw(w: Box, side: Side, length: number): ImageData {
  const size = faceSize(side, w);
  // A front of 320 × 420 asked for at 210 is scaled by 0.5, to 160 × 210.
  const scale = Math.min(LONGEST, length) / Math.max(...size);
  const [width, height] = size.map((side) => Math.max(2, Math.round(side * scale)));
  const g = surface(width, height);
  if (w.grad) {
    const [from, to] = gradientLine(width, height, w.gradAng);
    const fill = g.createLinearGradient(...from, ...to);
    fill.addColorStop(0, w.c1);
    fill.addColorStop(1, w.c2);
    g.fillStyle = fill;
  } else g.fillStyle = w.c1;
  g.fillRect(0, 0, width, height);
  const picture = libraryPicture(w[FACE_KEY[side]]);
  g.imageSmoothingQuality = 'high';
  // Painted over the colours, which stay visible wherever the picture is missing, transparent or
  // doesn't reach.
  if (picture) fit(g, picture, 0, 0, width, height, w.fit);
  if (w.edgeDark > 0.01) darken(g, width, height, w.edgeDark);
  return g.getImageData(0, 0, width, height);
}

/**
 * The key lists what draw depends on. The picture itself is in it, not its id, so one that turns
 * up later makes another key; the second colour counts only with a gradient.
 */
export const texture = lastFew(MOST_TEXTURES, draw, (w, side, length) => [
  length,
  libraryPicture(w[FACE_KEY[side]]),
  ...faceSize(side, w),
  w.fit,
  w.c1,
  w.grad && w.c2,
  w.gradAng,
  w.edgeDark,
]);
