// Tells the digits' ink from their ground.
import { clamp } from '../../base/values/numbers';
import type { Pixels } from './types';

interface Threshold {
  /** Brighter pixels lie on one side of it, all others on the other. */
  thr: number;
  /** How well it parts the picture, from 0 to 1. */
  eta: number;
  /** The mean levels of both sides. */
  sides: [dark: number, bright: number];
}

/** The threshold that parts a picture best into two heaps, as Otsu found. */
function otsu(gray: Uint8Array): Threshold {
  const levels = new Float64Array(256);
  for (const value of gray) levels[value]++;
  const n = Math.max(1, gray.length);
  let [sum, squares] = [0, 0];
  for (const [value, count] of levels.entries()) {
    sum += count * value;
    squares += count * value * value;
  }
  const variance = squares / n - (sum / n) ** 2;
  let best = -1;
  let thr = 127;
  let sides: Threshold['sides'] = [0, 0];
  let [dark, darkSum] = [0, 0];
  for (const [value, count] of levels.entries()) {
    dark += count;
    darkSum += count * value;
    const bright = n - dark;
    if (dark === 0) continue;
    if (bright <= 0) break;
    const means: Threshold['sides'] = [darkSum / dark, (sum - darkSum) / bright];
    const between = (dark * bright * (means[1] - means[0]) ** 2) / n / n;
    if (between > best) [best, thr, sides] = [between, value, means];
  }
  return { thr, eta: variance > 0 ? Math.max(0, best) / variance : 0, sides };
}

/** A colour must part the picture by so much better than its brightness does. */
const CLEARLY_BETTER = 0.04;
/** Levels below which the two sides may be noise, or the rims that compression leaves around colours. */
const LEAST_SPAN = 24;

/** Brightness, red, green and blue of `n` pixels. */
export function channelsOf(pixels: Pixels, n: number): Uint8Array[] {
  const channels = Array.from({ length: 4 }, () => new Uint8Array(n));
  const [luma, red, green, blue] = channels;
  for (let i = 0; i < n; i++) {
    const [r, g, b] = [pixels[4 * i], pixels[4 * i + 1], pixels[4 * i + 2]];
    red[i] = r;
    green[i] = g;
    blue[i] = b;
    luma[i] = (77 * r + 150 * g + 29 * b) >> 8;
  }
  return channels;
}

interface Levels extends Threshold {
  g: Uint8Array;
  /** Which of the channels they are. */
  channel: number;
}

/** The brightness, or the colour channel in which the digits stand out clearly better, like red ones on green. */
export const gray = (pixels: Pixels, w: number, h: number): Levels =>
  channelsOf(pixels, w * h)
    .map((g, channel): Levels => {
      const { thr, eta, sides } = otsu(g);
      return { g, channel, thr, eta: eta * Math.min(1, (sides[1] - sides[0]) / LEAST_SPAN), sides };
    })
    .reduce((best, next) => (next.eta > best.eta + CLEARLY_BETTER ? next : best));

/** The ground is what lies at the edges. */
export function isInkBright(gray: Uint8Array, w: number, h: number, threshold: number): boolean {
  const border = Math.max(1, Math.round(Math.min(w, h) * 0.04));
  let [bright, edge, brightEdge] = [0, 0, 0];
  for (let y = 0, i = 0; y < h; y++)
    for (let x = 0; x < w; x++, i++) {
      const isBright = gray[i] > threshold ? 1 : 0;
      bright += isBright;
      if (x >= border && x < w - border && y >= border && y < h - border) continue;
      edge++;
      brightEdge += isBright;
    }
  const share = brightEdge / Math.max(1, edge);
  const isGroundDark = share < 0.5;
  // Where digits touch the edges these say little: then it counts that ink is the smaller part.
  const ink = (isGroundDark ? bright : w * h - bright) / (w * h);
  return share > 0.3 && share < 0.7 && ink > 0.62 ? !isGroundDark : isGroundDark;
}

/** Filling by `map` would take several times as long. */
export function inkOf(gray: Uint8Array, threshold: number, isBright: boolean): Uint8Array {
  const ink = new Uint8Array(gray.length);
  for (let i = 0; i < gray.length; i++) if (gray[i] > threshold === isBright) ink[i] = 1;
  return ink;
}

export const binarize = (gray: Uint8Array, w: number, h: number, threshold: number): Uint8Array =>
  inkOf(gray, threshold, isInkBright(gray, w, h, threshold));

/** Compares each pixel with what surrounds it, against glare and grounds that fade. */
export function binarizeLocal(gray: Uint8Array, w: number, h: number): Uint8Array {
  const radius = Math.max(4, Math.round(h * 0.22));
  /** Of everything above and to the left. */
  const sums = new Float64Array((w + 1) * (h + 1));
  const sumAt = (x: number, y: number): number => sums[y * (w + 1) + x];
  for (let y = 0; y < h; y++)
    for (let x = 0; x < w; x++)
      sums[(y + 1) * (w + 1) + x + 1] = gray[y * w + x] + sumAt(x, y + 1) + sumAt(x + 1, y) - sumAt(x, y);
  const contrast = gray.map((value, i) => {
    const [x, y] = [i % w, Math.floor(i / w)];
    const [left, right] = [Math.max(0, x - radius), Math.min(w, x + radius + 1)];
    const [top, bottom] = [Math.max(0, y - radius), Math.min(h, y + radius + 1)];
    const sum = sumAt(right, bottom) - sumAt(left, bottom) - sumAt(right, top) + sumAt(left, top);
    const mean = sum / ((right - left) * (bottom - top));
    return clamp(128 + (value - mean) * 1.5, 0, 255);
  });
  return binarize(contrast, w, h, 138);
}
