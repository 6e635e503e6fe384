// Grading where no graphics card works: does to bytes what the shader does.
import { U } from '../../base/u';
import type { Table } from '../gpu-stage';
import type { Pixels } from '../pixel-stage';
import { LEVELS } from './curves';

/** Of all levels, by which the strongest temperature or tint moves a colour. */
export const SHIFT = 0.13;

/**
 * What becomes of each colour, with the number of the settings in the highest byte. Films have few colours, and pixels side by
 * side have similar ones: those lie side by side here. Of its 64 MB only what films need is ever touched.
 */
let known: Int32Array | null = null;

/** The settings with which colours are known, by their number less one. */
const looks: unknown[][] = [];
const MOST_LOOKS = 255;

function numberOf(settings: unknown[]): number {
  const at = looks.findIndex((look) => look.every((value, i) => value === settings[i]));
  if (at >= 0) return at + 1;
  if (looks.length === MOST_LOOKS) {
    looks.length = 0;
    known?.fill(0);
  }
  return looks.push(settings);
}

const CHANNELS = [0, 1, 2] as const;

export function gradePixels(
  { all }: Pixels,
  { temperature, tint, size, strength }: Record<string, number>,
  { curves, cube }: Record<string, Table>,
): void {
  const look = numberOf([temperature, tint, size, strength, curves.pixels, cube?.pixels]);
  const shifts = [temperature, tint, -temperature];
  /** For each channel and level how bright it is before the look, 0..1. */
  const levels = CHANNELS.map((channel) =>
    Float64Array.from({ length: LEVELS }, (_, level) =>
      U.clamp(curves.pixels[level * 4 + channel] / 255 + SHIFT * shifts[channel], 0, 1),
    ),
  );
  known ??= new Int32Array(1 << 24);
  for (let i = 0; i < all.length; i++) {
    const pixel = all[i];
    if (pixel >>> 24 === 0) continue;
    const red = pixel & 255;
    const green = (pixel >> 8) & 255;
    const blue = (pixel >> 16) & 255;
    const at = green | (((red - green) & 255) << 8) | (((blue - green) & 255) << 16);
    let colour = known[at];
    if (colour >>> 24 !== look) {
      colour = (look << 24) | graded(levels[0][red], levels[1][green], levels[2][blue]);
      known[at] = colour;
    }
    all[i] = (pixel & 0xff000000) | (colour & 0xffffff);
  }

  function graded(red: number, green: number, blue: number): number {
    if (strength === 0) return toByte(red) | (toByte(green) << 8) | (toByte(blue) << 16);
    // The cube lies there as squares side by side, one for each blue.
    const last = size - 1;
    const x = Math.min(Math.floor(red * last), last - 1);
    const y = Math.min(Math.floor(green * last), last - 1);
    const z = Math.min(Math.floor(blue * last), last - 1);
    const corner = 4 * (y * size * size + z * size + x);
    const look = (channel: number): number => {
      const at = (dy: number, dz: number): number => {
        const from = corner + channel + 4 * (dy * size * size + dz * size);
        return mix(cube.pixels[from], cube.pixels[from + 4], red * last - x);
      };
      const below = mix(at(0, 0), at(1, 0), green * last - y);
      const above = mix(at(0, 1), at(1, 1), green * last - y);
      return mix(below, above, blue * last - z) / 255;
    };
    return (
      toByte(mix(red, look(0), strength)) |
      (toByte(mix(green, look(1), strength)) << 8) |
      (toByte(mix(blue, look(2), strength)) << 16)
    );
  }
}

const toByte = (level: number): number => Math.round(level * 255);
const mix = (from: number, to: number, share: number): number => from + (to - from) * share;
