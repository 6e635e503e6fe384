// Makes a film's picture smaller.
import { clamp } from '../base/values/numbers';
import type { Frame } from './types';

/** Points of the picture along each side of a new pixel; more would take longer and show no more. */
const MOST_POINTS = 3;

/** `pixels` in RGBA, `w` × `h`. Each new pixel is the mean of points spread evenly over its place. */
export function reduce(pixels: Uint8Array, w: number, h: number, width: number, height: number): Frame {
  const data = new Uint8ClampedArray(4 * width * height).fill(255);
  const points = clamp(Math.ceil(w / width), 1, MOST_POINTS);
  const share = 1 / points / points;
  const spread = (count: number, length: number, step: number): Int32Array =>
    Int32Array.from(
      { length: count * points },
      (_, i) => step * Math.floor(((i + 0.5) * length) / count / points),
    );
  const columns = spread(width, w, 4);
  const rows = spread(height, h, 4 * w);
  for (let i = 0; i < width * height; i++) {
    const left = points * (i % width);
    const top = points * Math.floor(i / width);
    let r = 0;
    let g = 0;
    let b = 0;
    for (let row = top; row < top + points; row++) {
      for (let column = left; column < left + points; column++) {
        const at = rows[row] + columns[column];
        r += pixels[at];
        g += pixels[at + 1];
        b += pixels[at + 2];
      }
    }
    data[4 * i] = share * r;
    data[4 * i + 1] = share * g;
    data[4 * i + 2] = share * b;
  }
  return { data, width, height };
}
