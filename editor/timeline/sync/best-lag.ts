// By how much one onset curve must be moved to fit another.
import { clamp } from '../../base/values/numbers';
import { _fft } from './fft';
import { ENV_HZ } from './onsets';

/** Confidence from which a result counts as sure. */
export const PEWNOSC_OK = 1.35;
/** What lies nearer to the best shift is the same event, smeared. */
const SAME_EVENT = 0.04 * ENV_HZ;
const NOTHING = 1e-9;
/** Stands for a shift without any rival. */
const NO_RIVAL = 99;
/** Music that repeats itself fits at many shifts. */
const MOST_RIVALS = 64;

/** Without its mean and as long as 1, so that levels don't count, with zeros up to `size`. */
function normalised(curve: Float64Array, size: number): Float64Array {
  const mean = curve.reduce((sum, value) => sum + value, 0) / curve.length;
  const length = Math.sqrt(curve.reduce((sum, value) => sum + (value - mean) ** 2, 0)) || 1;
  const result = new Float64Array(size);
  for (const [i, value] of curve.entries()) result[i] = (value - mean) / length;
  return result;
}

/** How well the curves fit for every shift of `b`, from its end at the beginning of `a` on. */
function correlate(a: Float64Array, b: Float64Array): Float64Array {
  const size = 2 ** Math.ceil(Math.log2(a.length + b.length));
  const [re, im] = [normalised(a, size), new Float64Array(size)];
  const [re2, im2] = [normalised(b, size), new Float64Array(size)];
  _fft(re, im);
  _fft(re2, im2);
  for (let i = 0; i < size; i++) {
    const product = re[i] * re2[i] + im[i] * im2[i];
    im[i] = im[i] * re2[i] - re[i] * im2[i];
    re[i] = product;
  }
  _fft(re, im, true);
  const fits = new Float64Array(a.length + b.length - 1);
  fits.set(re.subarray(size - b.length + 1));
  fits.set(re.subarray(0, a.length), b.length - 1);
  return fits;
}

/** The places of the highest values, each further than the same event from those before. */
function* tops(fits: Float64Array): Generator<number> {
  const left = fits.slice();
  for (;;) {
    let top = 0;
    for (let i = 1; i < left.length; i++) if (left[i] > left[top]) top = i;
    if (!(left[top] > 0)) return;
    yield top;
    left.fill(0, Math.max(0, top - SAME_EVENT), top + SAME_EVENT + 1);
  }
}

/** The top of the parabola through a place and its neighbours. */
function between(fits: Float64Array, i: number): number {
  const [before, middle, after] = [fits[i - 1], fits[i], fits[i + 1]];
  const bend = before - 2 * middle + after;
  return bend < 0 ? i + clamp((0.5 * (before - after)) / bend, -0.5, 0.5) : i;
}

export interface Shift {
  /** Values of the curve by which an event comes later in `a` than in `b`. */
  lag: number;
  /** 1 for equal curves. */
  score: number;
  /** How many times better the curves fit than for any other shift. */
  pewnosc: number;
  /** Other shifts for which they fit nearly as well. */
  rivals: number[];
}

/** The shift for which two onset curves fit best. */
export function bestLag(a: Float64Array, b: Float64Array): Shift {
  const fits = correlate(a, b);
  const lagAt = (i: number): number => between(fits, i) - (b.length - 1);
  const found = tops(fits);
  const best = found.next().value;
  if (best === undefined) return { lag: 0, score: 0, pewnosc: 0, rivals: [] };
  const score = fits[best];
  let second = 0;
  const rivals: number[] = [];
  for (const i of found) {
    second ||= fits[i];
    if (fits[i] * PEWNOSC_OK < score || rivals.push(lagAt(i)) === MOST_RIVALS) break;
  }
  return { lag: lagAt(best), score, pewnosc: second > NOTHING ? score / second : NO_RIVAL, rivals };
}

/** Where in `a` the loudest event lies that both have when `b` is moved by `k`; -1 without any. */
export function _wspolne(a: Float64Array, b: Float64Array, k: number): number {
  const shift = Math.round(k);
  let [at, most] = [-1, 0];
  for (let i = Math.max(0, shift); i < a.length && i - shift < b.length; i++) {
    const both = a[i] * b[i - shift];
    if (both > most) [at, most] = [i, both];
  }
  return at;
}
