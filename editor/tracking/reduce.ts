// Makes a film's picture smaller.
import { clamp } from '../base/values/numbers';
import type { Frame } from './types';

/** Points of the picture along each side of a new pixel; more would take longer and show no more. */
const MOST_POINTS = 3;

/** `pixels` in RGBA, `w` × `h`. Each new pixel is the mean of points spread evenly over its place. */
export function reduce(pixels: Uint8Array, w: number, h: number, width: number, height: number): Frame {
  const data = new Uint8ClampedArray(4 * width * height);
  const points = clamp(Math.ceil(w / width), 1, MOST_POINTS);
  const share = 1 / points / points;
  const spread = (count: number, length: number, step: number): Int32Array =>
    Int32Array.from(
      { length: count * points },
      (_, i) => step * Math.floor(((i + 0.5) * length) / count / points),
    );
  const columns = spread(width, w, 1);
  const rows = spread(height, h, w);
  // Read as a whole, and summed in pairs: red with blue, for which there is room.
  const whole = new Int32Array(pixels.buffer, pixels.byteOffset, w * h);
  for (let i = 0, top = 0; top < rows.length; top += points) {
    for (let left = 0; left < columns.length; left += points, i += 4) {
      let redBlue = 0;
      let green = 0;
      for (let row = top; row < top + points; row++) {
        const from = rows[row];
        for (let column = left; column < left + points; column++) {
          const pixel = whole[from + columns[column]];
          redBlue += pixel & 0xff00ff;
          green += (pixel >> 8) & 0xff;
        }
      }
      data[i] = share * (redBlue & 0xffff);
      data[i + 1] = share * green;
      data[i + 2] = share * (redBlue >> 16);
      data[i + 3] = 255;
    }
  }
  return { data, width, height };
}

/** A side of a single pixel has nothing between its pixels. */
export const canBeHalved = ({ width, height }: Frame): boolean => Math.min(width, height) >= 4;

/** Each new pixel is the mean of four. */
export function halve({ data, width: w, height: h }: Frame): Frame {
  const [width, height] = [w >> 1, h >> 1];
  const half = new Uint8ClampedArray(4 * width * height);
  for (let row = 0; row < height; row++) {
    for (let column = 0; column < width; column++) {
      const to = 4 * (row * width + column);
      const above = 8 * (row * w + column);
      const below = above + 4 * w;
      for (let i = 0; i < 4; i++)
        half[to + i] =
          (data[above + i] + data[above + 4 + i] + data[below + i] + data[below + 4 + i] + 2) >> 2;
    }
  }
  return { data: half, width, height };
}
