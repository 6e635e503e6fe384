// The scale of a dial: which angle belongs to a value, and where its ticks stand.
import { clamp, radians } from '../../../base/values/numbers';
import type { SpeedoSettings } from '../types';

/** Degrees. */
const [LEAST_SWEEP, LARGEST_SWEEP] = [90, 320];
const MOST_STEPS = 40;
const MOST_MINOR = 9;
const EPSILON = 1e-6;

interface Tick {
  v: number;
  isMajor: boolean;
}

/** Angles are radians clockwise from the right; the gap of the dial lies below. */
export interface Scale {
  lo: number;
  hi: number;
  start: number;
  end: number;
  /** Between two numbers. */
  step: number;
  numbers: number[];
  minor: number;
  /** Where the red zone begins, if there is one. */
  redFrom: number | null;
}

type ScaleSettings = Pick<SpeedoSettings, 'min' | 'max' | 'major' | 'minor' | 'sweep' | 'redFrom'>;

/** The closest that numbers can stand. */
export const leastStep = ({ min, max }: Pick<SpeedoSettings, 'min' | 'max'>): number =>
  (Math.max(min + 1, max) - min) / MOST_STEPS;

export function scaleOf(w: ScaleSettings): Scale {
  const [lo, hi] = [w.min, Math.max(w.min + 1, w.max)];
  const sweep = radians(clamp(w.sweep, LEAST_SWEEP, LARGEST_SWEEP));
  const start = Math.PI / 2 + (2 * Math.PI - sweep) / 2;
  const step = Math.max(leastStep(w), w.major);
  const steps = Math.floor((hi - lo) / step + EPSILON);
  return {
    lo,
    hi,
    start,
    end: start + sweep,
    step,
    numbers: Array.from({ length: steps + 1 }, (_, i) => lo + i * step),
    minor: clamp(Math.round(w.minor), 0, MOST_MINOR),
    redFrom: w.redFrom !== null && w.redFrom < hi ? Math.max(lo, w.redFrom) : null,
  };
}

/** Beyond the scale the needle rests at its ends. */
export const angleOf = ({ lo, hi, start, end }: Scale, v: number): number =>
  start + clamp((v - lo) / (hi - lo), 0, 1) * (end - start);

export const isRed = ({ redFrom }: Scale, v: number): boolean => redFrom !== null && v >= redFrom - EPSILON;

/** After the last number there are no small ticks. */
export function ticksOf({ step, numbers, minor }: Scale): Tick[] {
  const small = numbers
    .slice(0, -1)
    .flatMap((v) => Array.from({ length: minor }, (_, i) => v + (step * (i + 1)) / (minor + 1)));
  return [...small.map((v) => ({ v, isMajor: false })), ...numbers.map((v) => ({ v, isMajor: true }))];
}

/** As a number on the dial. */
export const _nice = (v: number): string =>
  Math.abs(v - Math.round(v)) < EPSILON ? String(Math.round(v)) : v.toFixed(1);
