// Measures the colours of a shot, and moves them to those of another one.
import { clamp } from '../../base/values/numbers';
import type { Colour } from '../../image/grading/cube-file';
import { type Lab, labToRgb, rgbToLab } from './lab';

export interface Stats {
  mean: Lab;
  /** Standard deviation. */
  std: Lab;
}

/** Shots of one colour, such as a wall, would else come out in bands. */
const [SKALA_MIN, SKALA_MAX] = [0.4, 2.5];
const LEAST_STD = 0.001;
const VISIBLE = 128;

/** Over all pixels that can be seen, four bytes each; null when there are none. */
export function stats(pictures: Uint8ClampedArray[]): (Stats & { n: number }) | null {
  const [sum, squares]: [Lab, Lab] = [[0, 0, 0], [0, 0, 0]]; // prettier-ignore
  let n = 0;
  for (const data of pictures)
    for (let i = 0; i < data.length; i += 4) {
      if (data[i + 3] < VISIBLE) continue;
      n++;
      rgbToLab(data[i] / 255, data[i + 1] / 255, data[i + 2] / 255).forEach((value, channel) => {
        sum[channel] += value;
        squares[channel] += value * value;
      });
    }
  if (n === 0) return null;
  const mean = sum.map((value) => value / n) as Lab;
  const std = squares.map((value, i) => Math.sqrt(Math.max(0, value / n - mean[i] ** 2))) as Lab;
  return { mean, std, n };
}

export type Look = (...colour: Colour) => Colour;

/** Gives the matched shot the mean colour of the reference, and its contrast: Reinhard's colour transfer. */
export function transfer(shot: Stats, reference: Stats): Look {
  const scale = shot.std.map((std, i) =>
    std > LEAST_STD ? clamp(reference.std[i] / std, SKALA_MIN, SKALA_MAX) : clamp(1, SKALA_MIN, SKALA_MAX),
  );
  return (...colour) => {
    const [L, a, b] = rgbToLab(...colour).map(
      (value, i) => (value - shot.mean[i]) * scale[i] + reference.mean[i],
    ) as Lab;
    return labToRgb(clamp(L, 0, 100), a, b);
  };
}
