// Learns which colours belong to the object and which to its surroundings.
import { P } from './options';

/** Four bits for each of red, green and blue. */
export const HSIZE = 16 ** 3;
/** Sides in which pixels surely belong to the object, and beyond which surely not, in sides of the object. */
const INNER = 0.85;
const OUTER = 1.25;

const inside = new Float32Array(HSIZE);
const outside = new Float32Array(HSIZE);

/** The bin of the pixel number `i`. */
export const colourOf = (pixels: Uint8ClampedArray, i: number): number =>
  ((pixels[4 * i] >> 4) << 8) | ((pixels[4 * i + 1] >> 4) << 4) | (pixels[4 * i + 2] >> 4);

/** Says whether a row or column of the patch lies within the central square of this side. */
function within(length: number): (at: number) => boolean {
  const [from, to] = [Math.round((P - length) / 2), Math.round((P + length) / 2)];
  return (at) => from <= at && at < to;
}

function blend(model: Float32Array, counts: Float32Array, rate: number): void {
  const total = counts.reduce((sum, count) => sum + count, 0) || 1;
  for (let bin = 0; bin < HSIZE; bin++) model[bin] += rate * (counts[bin] / total - model[bin]);
}

export function _buildHists(
  pixels: Uint8ClampedArray,
  padding: number,
  { histFg, histBg }: { histFg: Float32Array; histBg: Float32Array },
  rate: number,
): void {
  inside.fill(0);
  outside.fill(0);
  const isInner = within((INNER * P) / padding);
  const isNear = within((OUTER * P) / padding);
  for (let i = 0; i < P * P; i++) {
    const [x, y] = [i % P, Math.floor(i / P)];
    if (isInner(x) && isInner(y)) inside[colourOf(pixels, i)]++;
    else if (!isNear(x) || !isNear(y)) outside[colourOf(pixels, i)]++;
  }
  blend(histFg, inside, rate);
  blend(histBg, outside, rate);
}
