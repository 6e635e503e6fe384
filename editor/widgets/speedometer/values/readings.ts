// The values read from a film: cleaned of mistakes, and at any moment between them.
import { clamp } from '../../../base/values/numbers';
import { median } from '../../digits/glyphs';
import type { ReadingSegment } from '../types';

/** Seconds without a reading that are bridged from either side. */
const BRIDGE = 3;
/** Samples on either side with which a reading is compared. */
const AROUND = 3;

/** At a source second; null where nothing was read. */
export function _sample(segs: readonly ReadingSegment[], t: number): number | null {
  const segment = segs.find(
    ({ t0, dt, v }) => v.length > 0 && t >= t0 - dt / 2 && t <= t0 + (v.length - 0.5) * dt,
  );
  if (!segment) return null;
  const { t0, dt, v } = segment;
  const x = clamp((t - t0) / dt, 0, v.length - 1);
  const farthest = Math.max(1, Math.round(BRIDGE / dt));
  let [before, after] = [Math.floor(x), Math.ceil(x)];
  for (let n = 0; n < farthest && v[before] === null; n++) before--;
  for (let n = 0; n < farthest && v[after] === null; n++) after++;
  const [a, b] = [v[before] ?? null, v[after] ?? null];
  if (a === null || b === null || before === after) return a ?? b;
  return a + ((b - a) * (x - before)) / (after - before);
}

/** The mean of samples evenly spread over `seconds` around a moment. */
export function meanAround(seconds: number, valueAt: (offset: number) => number | null): number | null {
  let [sum, count] = [0, 0];
  for (let k = -4; k <= 4; k++) {
    const value = valueAt((seconds * k) / 8);
    if (value === null) continue;
    sum += value;
    count++;
  }
  return count > 0 ? sum / count : null;
}

/** Over `win` source seconds. */
export const _smooth = (segs: readonly ReadingSegment[], t: number, win: number): number | null =>
  win > 0 ? meanAround(win, (offset) => _sample(segs, t + offset)) : _sample(segs, t);

/** Without readings that stand alone or leap away from those around them. */
export const _clean = (v: readonly (number | null)[]): (number | null)[] =>
  v.map((value, i) => {
    if (value === null) return null;
    const near = v.slice(Math.max(0, i - AROUND), i + AROUND + 1).filter((other) => other !== null);
    if (near.length === 1) return v.length > 1 ? null : value;
    if (near.length < 3) return value;
    const usual = median(near);
    return Math.abs(value - usual) > Math.max(6, 0.25 * Math.abs(usual)) ? null : value;
  });
