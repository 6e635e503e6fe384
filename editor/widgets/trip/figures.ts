// The figures of a trip at a moment, and how they are written.
import { clamp } from '../../base/values/numbers';
import { _ytTime } from '../core/times';
import type { Stat, Trip, Units } from './settings';
import type { TripTable } from './table';

export interface Figures {
  dist: number;
  /** Seconds. */
  time: number;
  /** Null: not known. */
  max: number | null;
  avg: number | null;
  now: number | null;
  /** How many steps of the table have passed. */
  at: number;
  table: Pick<TripTable, 'n' | 'val' | 'top'> | null;
  units: Units;
}

/** Seconds; an average of less says nothing. */
const ENOUGH = 1;

export function statsAt(table: TripTable, { avgMoving }: Trip, tl: number): Figures {
  // A fractional step: with steps of 0.1 s, 1.234 s gives 12.34, so the sums are those of step 12
  // plus 34% of the way to 13. Times outside the table stick to its ends.
  const at = clamp(tl / table.step, 0, table.n - 1);
  const i = Math.floor(at);
  // At the last step the value is blended with itself instead of reading past the end.
  const next = Math.min(table.n - 1, i + 1);
  const between = (list: Float64Array | Float32Array): number => list[i] + (list[next] - list[i]) * (at - i);
  const [dist, time] = [between(table.dist), between(table.tall)];
  // The average is distance over hours for km/h: 5 km in 360 s is 5 / (360 / 3600) = 50. One
  // counted second or less gives null.
  const counted = avgMoving ? between(table.tmove) : time;
  // Blending with NaN would lose a known speed, so the last reading holds until the next step.
  const now = Number.isNaN(table.val[next]) ? table.val[i] : between(table.val);
  return {
    dist,
    time,
    max: table.hasValues ? table.vmax[i] : null,
    avg: counted > ENOUGH ? dist / (counted * table.units.f) : null,
    now: Number.isNaN(now) ? null : now,
    at,
    table,
    units: table.units,
  };
}

export function fmtDist(dist: number, { meters, distDec, decSep }: Trip, { dist: unit }: Units): string {
  // 0.42 km becomes "420 m"; other units have no such short form.
  if (unit === 'km' && dist < 1 && meters) return `${Math.round(1000 * dist)} m`;
  const number = dist.toFixed(distDec).replace('.', decSep === '.' ? '.' : ',');
  // Speed units that unitsOf doesn't know have no distance unit, so the bare number is written.
  return unit ? `${number} ${unit}` : number;
}

const fmtSpeed = (speed: number | null, { speed: unit }: Units): string =>
  speed === null ? '—' : `${Math.round(speed)} ${unit}`;

/**
 * Without a table, distance and time are dashes, since a 0 would look measured.
 */
export const values = (
  { dist, time, max, avg, now, table, units }: Figures,
  w: Trip,
): Record<Stat, string> => ({
  dist: table ? fmtDist(dist, w, units) : '—',
  max: fmtSpeed(max, units),
  avg: fmtSpeed(avg, units),
  time: table ? _ytTime(time) : '—',
  now: fmtSpeed(now, units),
});

/** An hour's ride on tiles. */
export function _sample(units: Units): Figures {
  const n = 240;
  const val = Float32Array.from({ length: n }, (_, i) =>
    Math.max(0, 48 + 30 * Math.sin(i / 17) + 14 * Math.sin(i / 5.3) - 5 * Math.max(0, 12 - i)),
  );
  const table = { n, val, top: Math.max(...val) };
  return { dist: 12.43, time: 972, max: 87, avg: 46, now: 64, at: 0.62 * n, table, units };
}
