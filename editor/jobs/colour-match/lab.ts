// Colours as the eye sees them: CIE Lab of daylight, in which equal steps look equally far apart.
import type { Colour } from '../../image/grading/cube-file';

/** L is 0..100. */
export type Lab = [L: number, a: number, b: number];
type Triple = [number, number, number];

const TO_XYZ: Triple[] = [
  [0.4124564, 0.3575761, 0.1804375],
  [0.2126729, 0.7151522, 0.072175],
  [0.0193339, 0.119192, 0.9503041],
];
const FROM_XYZ: Triple[] = [
  [3.2404542, -1.5371385, -0.4985314],
  [-0.969266, 1.8760108, 0.041556],
  [0.0556434, -0.2040259, 1.0572252],
];
/** Daylight in XYZ. */
const WHITE: Triple = [0.95047, 1, 1.08883];

/** Below it the curve of lightness is a line. */
const DARK = 216 / 24389;
const SLOPE = 24389 / 27;

const times = (rows: Triple[], [x, y, z]: Triple): Triple =>
  rows.map(([a, b, c]) => a * x + b * y + c * z) as Triple;

const toLinear = (c: number): number => (c <= 0.04045 ? c / 12.92 : ((c + 0.055) / 1.055) ** 2.4);
const fromLinear = (c: number): number => (c <= 0.0031308 ? 12.92 * c : 1.055 * c ** (1 / 2.4) - 0.055);
const within = (c: number): number => Math.max(0, Math.min(1, c));

const lightness = (t: number): number => (t > DARK ? Math.cbrt(t) : (SLOPE * t + 16) / 116);
const fromLightness = (t: number): number => (t ** 3 > DARK ? t ** 3 : (116 * t - 16) / SLOPE);

export function rgbToLab(r: number, g: number, b: number): Lab {
  const xyz = times(TO_XYZ, [toLinear(r), toLinear(g), toLinear(b)]);
  const [x, y, z] = xyz.map((value, i) => lightness(value / WHITE[i])) as Triple;
  return [116 * y - 16, 500 * (x - y), 200 * (y - z)];
}

/** Colours that no screen can show come out as the nearest one of each channel. */
export function labToRgb(L: number, a: number, b: number): Colour {
  const y = (L + 16) / 116;
  const xyz = [y + a / 500, y, y - b / 200].map((value, i) => fromLightness(value) * WHITE[i]) as Triple;
  return times(FROM_XYZ, xyz).map((c) => within(fromLinear(within(c)))) as Colour;
}
