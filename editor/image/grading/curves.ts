// Colour curves: how bright each level of a colour comes out.
import { clamp } from '../../base/values/numbers';
import type { GradeCurves } from '../../model/types';

declare module '../../model/types' {
  /** `rgb` acts first, on all three channels. A change makes a new record: tables are kept by it. */
  interface GradeCurves {
    rgb?: CurvePoint[];
    r?: CurvePoint[];
    g?: CurvePoint[];
    b?: CurvePoint[];
  }
}

/** Input and output level, 0..1. */
export interface CurvePoint {
  x: number;
  y: number;
}

export const CHANNELS = ['rgb', 'r', 'g', 'b'] as const;

export const defaultCurve = (): CurvePoint[] => [
  { x: 0, y: 0 },
  { x: 1, y: 1 },
];

export const defaultCurves = (): Required<GradeCurves> => ({
  rgb: defaultCurve(),
  r: defaultCurve(),
  g: defaultCurve(),
  b: defaultCurve(),
});

const neutral = defaultCurves();

/** Always the same record, so that its table is made once. */
export const identityCurves = (): GradeCurves => neutral;

const LEAST_WIDTH = 1e-6;

/** Without what a damaged file may hold, from the darkest input level on. */
export function pointsOf(stored: CurvePoint[] | undefined): CurvePoint[] {
  const isPoint = (point: CurvePoint) => Number.isFinite(point?.x) && Number.isFinite(point.y);
  return Array.isArray(stored) ? stored.filter(isPoint).sort((a, b) => a.x - b.x) : [];
}

/** A smooth curve through all points that never swings beyond them: cubic, with limited slopes. */
function curveThrough(stored: CurvePoint[] | undefined): (x: number) => number {
  const points = pointsOf(stored);
  if (points.length === 0) return (x) => x;
  const [first, last] = [points[0], points.at(-1)!];
  if (points.length === 1) return () => first.y;

  const widths = points.slice(1).map(({ x }, i) => Math.max(LEAST_WIDTH, x - points[i].x));
  const slopes = points.slice(1).map(({ y }, i) => (y - points[i].y) / widths[i]);
  const tangents = points.map((_, i) => {
    const [before, after] = [slopes[i - 1] ?? slopes[i], slopes[i] ?? slopes[i - 1]];
    return before * after <= 0 ? 0 : (before + after) / 2;
  });
  slopes.forEach((slope, i) => {
    if (slope === 0) {
      tangents[i] = tangents[i + 1] = 0;
      return;
    }
    const steepness = Math.hypot(tangents[i] / slope, tangents[i + 1] / slope);
    if (steepness <= 3) return;
    tangents[i] *= 3 / steepness;
    tangents[i + 1] *= 3 / steepness;
  });

  return (x) => {
    if (x <= first.x) return first.y;
    if (x >= last.x) return last.y;
    const i = points.findIndex((point) => x <= point.x) - 1;
    const t = (x - points[i].x) / widths[i];
    const rest = 1 - t;
    return (
      (1 + 2 * t) * rest ** 2 * points[i].y +
      t * rest ** 2 * widths[i] * tangents[i] +
      t ** 2 * (3 - 2 * t) * points[i + 1].y +
      t ** 2 * (t - 1) * widths[i] * tangents[i + 1]
    );
  };
}

/** The output level for the input level `x`. */
export const evalCurve = (points: CurvePoint[], x: number): number => curveThrough(points)(x);

export const LEVELS = 256;

/** RGBA for each input level. */
export function buildLUT(curves: GradeCurves): Uint8Array {
  const [all, ...channels] = CHANNELS.map((channel) => curveThrough(curves[channel]));
  const table = new Uint8Array(LEVELS * 4).fill(255);
  for (let level = 0; level < LEVELS; level++) {
    const base = all(level / (LEVELS - 1));
    channels.forEach((curve, c) => {
      table[level * 4 + c] = Math.round(clamp(curve(base), 0, 1) * 255);
    });
  }
  return table;
}

const tables = new WeakMap<GradeCurves, Uint8Array>();

/** The table of a record, made when it is first drawn with. */
export function tableOf(curves: GradeCurves): Uint8Array {
  let table = tables.get(curves);
  if (!table) tables.set(curves, (table = buildLUT(curves)));
  return table;
}

/** Every level comes out as it is. */
export const isNeutral = (table: Uint8Array): boolean =>
  table.every((level, i) => i % 4 === 3 || level === i >> 2);
