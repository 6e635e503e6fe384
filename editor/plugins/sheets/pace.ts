// Gives imported animations one scale and a fitting speed.
import { clamp } from '../../base/values/numbers';
import type { SheetFrame } from './types';

interface Frame extends SheetFrame {
  /** False when it is skipped ("włączona": switched on). */
  wl?: boolean;
}

interface Row {
  rodzaj: string | null;
  klatki: readonly Frame[];
}

export const isTaken = ({ wl }: Pick<Frame, 'wl'>): boolean => wl !== false;

/** Kinds in which a figure stands upright. */
const UPRIGHT = new Set<string | null>(['idle', 'walk']);

/** Of the frames that are taken; of two in the middle the higher one. */
function middleHeight(rows: readonly Row[]): number | null {
  const heights = rows.flatMap(({ klatki }) => klatki.filter(isTaken).map(({ oh }) => oh));
  return heights.toSorted((a, b) => a - b)[Math.floor(heights.length / 2)] ?? null;
}

/** How high the figure is where it surely stands, px; null when no row shows that. */
export const standingHeight = (rows: readonly Row[]): number | null =>
  middleHeight(rows.filter(({ rodzaj }) => UPRIGHT.has(rodzaj)));

/** How high the standing figure is in the pictures, px. */
export const wysokoscOdniesienia = (rows: readonly Row[]): number =>
  Math.max(1, standingHeight(rows) ?? middleHeight(rows) ?? 1);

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
