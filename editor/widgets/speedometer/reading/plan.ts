// Which seconds of a film are read, and what becomes of the readings.
import { clamp } from '../../../base/values/numbers';
import type { ReadingSegment, ReadingStats, SpeedoReading, Stretch } from '../types';
import { _clean } from '../values/readings';

/** Samples that follow each other. */
export interface Job {
  /** Source seconds. */
  seconds: number[];
  dt: number;
  /** What it renews: a segment, from that sample on. A new segment when missing. */
  into?: { segment: number; first: number };
}

export interface Result {
  job: Job;
  /** As far as the film was reached. */
  v: ReadingSegment['v'];
}

/** More readings in one go would take too long. */
const MOST_READINGS = 24_000;
const USUAL_RATE = 10;
const [LEAST_RATE, HIGHEST_RATE] = [2, 20];
const ROUNDING = 1e-6;

const secondsFrom = (start: number, count: number, dt: number): number[] =>
  Array.from({ length: count }, (_, i) => start + i * dt);

/** `rate` in readings for each second of the film. */
export function wholeFilm(stretches: Stretch[], rate: number): Job[] {
  const length = stretches.reduce((sum, [from, to]) => sum + to - from, 0);
  const wanted = clamp(rate || USUAL_RATE, LEAST_RATE, HIGHEST_RATE);
  const possible = Math.max(LEAST_RATE, MOST_READINGS / length);
  const dt = 1 / Math.min(wanted, possible);
  return stretches.map(([from, to]) => ({
    seconds: secondsFrom(from, Math.floor((to - from + ROUNDING) / dt) + 1, dt),
    dt,
  }));
}

export const changedParts = ({ segs, dirty }: Pick<SpeedoReading, 'segs' | 'dirty'>): Job[] =>
  segs.flatMap(({ t0, dt, v }, segment) =>
    dirty.flatMap(([from, to]) => {
      const first = Math.max(0, Math.ceil((from - t0) / dt - ROUNDING));
      const last = Math.min(v.length - 1, Math.floor((to - t0) / dt + ROUNDING));
      if (last < first) return [];
      return { seconds: secondsFrom(t0 + first * dt, last - first + 1, dt), dt, into: { segment, first } };
    }),
  );

/** What the readings tell beyond these stretches. */
export function beyond(segs: ReadingSegment[], stretches: Stretch[]): ReadingSegment[] {
  const left: ReadingSegment[] = [];
  for (const { t0, dt, v } of segs) {
    let piece: ReadingSegment | null = null;
    for (const [i, value] of v.entries()) {
      const t = t0 + i * dt;
      // Each tells as much on either side, and no gap may open between old and new ones.
      if (stretches.some(([from, to]) => t - dt / 2 >= from - ROUNDING && t + dt / 2 <= to + ROUNDING))
        piece = null;
      else if (piece) piece.v.push(value);
      else left.push((piece = { t0: t, dt, v: [value] }));
    }
  }
  return left;
}

/** New segments come first and hide the old ones, of which only what lies beyond them stays. */
export function withResults(segs: ReadingSegment[], results: Result[]): ReadingSegment[] {
  if (results.some(({ job }) => !job.into)) {
    const fresh = results.map(({ job: { seconds, dt }, v }) => ({ t0: seconds[0], dt, v: _clean(v) }));
    const stretches = fresh.map(({ t0, dt, v }): Stretch => [t0 - dt / 2, t0 + (v.length - 0.5) * dt]);
    return [...fresh, ...beyond(segs, stretches)];
  }
  return segs.map((segment, i) => {
    const own = results.filter(({ job }) => job.into!.segment === i);
    if (own.length === 0) return segment;
    const renewed = [...segment.v];
    // What wasn't reached was read elsewhere in the picture.
    for (const { job, v } of own)
      for (const j of job.seconds.keys()) renewed[job.into!.first + j] = v[j] ?? null;
    return { ...segment, v: _clean(renewed.slice(0, segment.v.length)) };
  });
}

export const isValue = (value: number | null): value is number => value !== null;

export function statsOf(segs: ReadingSegment[]): ReadingStats {
  const samples = segs.flatMap(({ v }) => v);
  const values = samples.filter(isValue).sort((a, b) => a - b);
  // Single spikes don't count.
  const highest = Math.min(values.length - 1, Math.floor(values.length * 0.99));
  return { n: samples.length, ok: values.length, max: values[highest] ?? null };
}

/** Percent of the samples: with fewer values the user is told what helps. */
export const ENOUGH_READ = 60;

export const percentOf = (part: number, all: number): number =>
  all > 0 ? Math.round((100 * part) / all) : 0;
