// Gives imported animations one scale and a fitting speed.
import { clamp } from '../../base/values/numbers';
import type { SheetFrame } from './types';

interface Row {
  rodzaj: string | null;
  klatki: readonly (SheetFrame & { pomin?: boolean })[];
}

/** Kinds in which a figure stands upright. */
const UPRIGHT = new Set<string | null>(['idle', 'walk']);

/** How high the standing figure is in the pictures, px. */
export function wysokoscOdniesienia(rows: readonly Row[]): number {
  const heightsOf = (some: readonly Row[]): number[] =>
    some.flatMap(({ klatki }) => klatki.filter(({ pomin }) => !pomin).map(({ oh }) => oh));
  const upright = heightsOf(rows.filter(({ rodzaj }) => UPRIGHT.has(rodzaj)));
  const heights = (upright.length > 0 ? upright : heightsOf(rows)).toSorted((a, b) => a - b);
  return Math.max(1, heights[Math.floor(heights.length / 2)] ?? 1);
}

/** px; smaller figures are drawn with sharp pixels. */
const PIXEL_ART = 140;
export const isPixelArt = (height: number): boolean => height < PIXEL_ART;

/** Shorter ones keep the speed of their state. */
const LONG = 12;
/** Seconds of a whole round. */
const CYCLES = new Map([
  ['run', 0.7],
  ['sprint', 0.6],
  ['walk', 1.1],
  ['crouchwalk', 1.4],
  ['idle', 2],
  ['fidget', 2],
]);
const USUAL = 1.2;

/** Frames per second; 0: as its state has it. */
export const tempoCyklu = (frames: number, kind: string | null): number =>
  frames < LONG ? 0 : clamp(Math.round(frames / (CYCLES.get(kind ?? '') ?? USUAL)), 10, 24);
