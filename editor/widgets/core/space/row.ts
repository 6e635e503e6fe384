// Fills a row's pixels that a face without holes covers wholly: the most of them, so that every step counts.

/** A value over the columns: its rise from one to the next, and its height before the first. */
export type Line = readonly [rise: number, start: number];

/** A pixel in each number. */
export const wholePixels = ({ data }: ImageData): Int32Array => new Int32Array(data.buffer);

/** Asked in every frame. */
const known = new WeakMap<ImageData, boolean>();

export function hasHoles(texture: ImageData): boolean {
  let answer = known.get(texture);
  if (answer === undefined) {
    answer = wholePixels(texture).some((pixel) => pixel >>> 24 < 255);
    known.set(texture, answer);
  }
  return answer;
}

// The channels of a pixel. Red and blue are reckoned at once: each has room for 256 times its value.
const RED_BLUE = 0xff00ff;
const GREEN = 0xff00;
const ALPHA = 0xff000000;
const WHOLE = 256;

/**
 * From the first to the last column, where `start` is the index before the first of all. Divided by the third line, the
 * others give the place among the texels, of which `width` make a row.
 */
export function fillWhole(
  pixels: Int32Array,
  start: number,
  [first, last]: readonly [number, number],
  texels: Int32Array,
  width: number,
  [[du, u0], [dv, v0], [dz, z0]]: readonly Line[],
  tone: number,
): void {
  const keep = Math.round(WHOLE * (1 - Math.abs(tone)));
  // With half a step more, what is cut off below rounds.
  const light = Math.min(WHOLE - keep, Math.round(WHOLE * Math.max(0, tone))) * 255 + WHOLE / 2;
  const lightOfTwo = light * 0x10001;
  const lightOfGreen = light * 0x100;
  for (let column = first; column <= last; column++) {
    if (pixels[start + column] >>> 24 === 255) continue;
    const x = column + 0.5;
    const near = 1 / (dz * x + z0);
    const u = (du * x + u0) * near;
    const v = (dv * x + v0) * near;
    const left = u | 0;
    const top = v | 0;
    // The shares of the four texels around make up `keep`.
    const right = ((u - left) * keep) | 0;
    const lower = ((v - top) * keep) | 0;
    const lowerRight = (right * (v - top)) | 0;
    const upperRight = right - lowerRight;
    const lowerLeft = lower - lowerRight;
    const upperLeft = keep - right - lowerLeft;
    const i = top * width + left;
    const a = texels[i];
    const b = texels[i + 1];
    const c = texels[i + width];
    const d = texels[i + width + 1];
    const redBlue =
      Math.imul(a & RED_BLUE, upperLeft) +
      Math.imul(b & RED_BLUE, upperRight) +
      Math.imul(c & RED_BLUE, lowerLeft) +
      Math.imul(d & RED_BLUE, lowerRight) +
      lightOfTwo;
    const green =
      Math.imul(a & GREEN, upperLeft) +
      Math.imul(b & GREEN, upperRight) +
      Math.imul(c & GREEN, lowerLeft) +
      Math.imul(d & GREEN, lowerRight) +
      lightOfGreen;
    pixels[start + column] = ALPHA | ((redBlue >>> 8) & RED_BLUE) | ((green >>> 8) & GREEN);
  }
}
