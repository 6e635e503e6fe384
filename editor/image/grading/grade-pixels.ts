// Grading where no graphics card works: does to bytes what the shader does.
import { clamp } from '../../base/values/numbers';
import type { Table } from '../gpu-stage';
import type { Pixels } from '../pixel-stage';
import { LEVELS } from './curves';

/** Of all levels, by which the strongest temperature or tint moves a colour. */
export const SHIFT = 0.13;

/**
 * What has become of colours: films have few, and pixels side by side have similar ones, which lie side by side here. Sixteen
 * colours share a place; the highest byte tells whose result is there, and from which look.
 */
const known = new Int32Array(1 << 20);

/** The settings of each look, by its number less one. */
const looks: unknown[][] = [];
const MOST_LOOKS = 15;

function numberOf(settings: unknown[]): number {
  const at = looks.findIndex((look) => look.every((value, i) => value === settings[i]));
  if (at >= 0) return at + 1;
  if (looks.length === MOST_LOOKS) {
    looks.length = 0;
    known.fill(0);
  }
  return looks.push(settings);
}

export function gradePixels(
  { all }: Pixels,
  { temperature, tint, strength }: Record<string, number>,
  { curves, cube }: Record<string, Table>,
): void {
  const look = numberOf([temperature, tint, strength, curves.pixels, cube?.pixels]);
  /** How bright each level of a channel is before the look, 0..1. */
  const [reds, greens, blues] = [temperature, tint, -temperature].map((shift, channel) =>
    Float64Array.from({ length: LEVELS }, (_, level) =>
      clamp(curves.pixels[level * 4 + channel] / 255 + SHIFT * shift, 0, 1),
    ),
  );
  for (let i = 0; i < all.length; i++) {
    const pixel = all[i];
    if (pixel >>> 24 === 0) continue;
    const red = pixel & 255;
    const green = (pixel >> 8) & 255;
    const blue = (pixel >> 16) & 255;
    const redder = red - green;
    const bluer = blue - green;
    const at = green | ((redder & 63) << 8) | ((bluer & 63) << 14);
    const mark = (look << 4) | ((redder >> 4) & 12) | ((bluer >> 6) & 3);
    let colour = known[at];
    if (colour >>> 24 !== mark) {
      colour = (mark << 24) | graded(reds[red], greens[green], blues[blue], strength, cube);
      known[at] = colour;
    }
    all[i] = (pixel & 0xff000000) | (colour & 0xffffff);
  }
}

function graded(red: number, green: number, blue: number, strength: number, cube: Table): number {
  if (strength === 0) return toByte(red) | (toByte(green) << 8) | (toByte(blue) << 16);
  return (
    toByte(mix(red, lookOf(red, green, blue, 0, cube), strength)) |
    (toByte(mix(green, lookOf(red, green, blue, 1, cube), strength)) << 8) |
    (toByte(mix(blue, lookOf(red, green, blue, 2, cube), strength)) << 16)
  );
}

/** One channel, from the eight colours around. The cube lies there as squares side by side, one for each blue. */
function lookOf(red: number, green: number, blue: number, channel: number, cube: Table): number {
  const { pixels, height: size } = cube;
  const last = size - 1;
  const x = Math.min(Math.floor(red * last), last - 1);
  const y = Math.min(Math.floor(green * last), last - 1);
  const z = Math.min(Math.floor(blue * last), last - 1);
  const row = 4 * cube.width;
  const square = 4 * size;
  const near = y * row + z * square + 4 * x + channel;
  const far = near + square;
  const right = red * last - x;
  const below = green * last - y;
  return (
    mix(
      mix(
        mix(pixels[near], pixels[near + 4], right),
        mix(pixels[near + row], pixels[near + row + 4], right),
        below,
      ),
      mix(
        mix(pixels[far], pixels[far + 4], right),
        mix(pixels[far + row], pixels[far + row + 4], right),
        below,
      ),
      blue * last - z,
    ) / 255
  );
}

const toByte = (level: number): number => Math.round(level * 255);
const mix = (from: number, to: number, share: number): number => from + (to - from) * share;
