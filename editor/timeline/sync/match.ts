// Compares the sounds of two clips.
import { _wspolne, bestLag, PEWNOSC_OK, type Shift } from './best-lag';
import { ENV_HZ } from './onsets';
import { verify } from './verify';

/** Samples for each second of the sounds that are compared. */
export const RATE = 8000;
/** Likeness of the waves that confirms an event; two different knocks can reach 0.4 by chance. */
export const NCC_OK = 0.55;
/** Without that, the best shift must be this many times better than any other. */
const CLEAR_WINNER = 2.5;

export interface ClipSound {
  pcm: Float32Array;
  /** Its onset curve. */
  kr: Float64Array;
}

interface Match {
  /** Seconds by which an event comes later in the first sound than in the second. */
  lag: number;
  pewnosc: number;
  ncc: number;
  /** The second of the first sound at which both hear the same event. */
  event: number | null;
}

/** So many events all over the recordings are compared, … */
const EVENTS = 30;
/** … whose waves are this much alike on average when the microphones heard the same. */
const ALIKE = 0.3;
/** Two shifts for which that differs less than this can't be told apart. */
const CLEARLY = 1.1;

/** How alike the waves are throughout the recordings, 0..1. */
function likeness(a: ClipSound, b: ClipSound, lag: number): number {
  const shift = Math.round(lag);
  const from = Math.max(0, shift);
  const to = Math.min(a.kr.length, b.kr.length + shift);
  let sum = 0;
  for (let i = 0; i < EVENTS; i++) {
    const [begin, end] = [i, i + 1].map((part) => from + Math.floor(((to - from) * part) / EVENTS));
    const at = _wspolne(a.kr.subarray(begin, end), b.kr.subarray(begin - shift, end - shift), 0);
    const second = (begin + at) / ENV_HZ;
    if (at >= 0) sum += verify(a.pcm, b.pcm, second, second - lag / ENV_HZ, RATE).ncc;
  }
  return sum / EVENTS;
}

/** Music that repeats itself fits at many shifts. Only at the right one all its waves are alike. */
function choose(a: ClipSound, b: ClipSound, { lag, rivals }: Shift): { lag: number; isClear: boolean } {
  const fits = [lag, ...rivals].map((shift) => ({ shift, alike: likeness(a, b, shift) }));
  const [first, second] = fits.toSorted((x, y) => y.alike - x.alike);
  if (first.alike < ALIKE) return { lag, isClear: true };
  return { lag: first.shift, isClear: first.alike > second.alike * CLEARLY };
}

export function match(a: ClipSound, b: ClipSound): Match {
  const shift = bestLag(a.kr, b.kr);
  const { lag, isClear } = shift.rivals.length > 0 ? choose(a, b, shift) : { ...shift, isClear: true };
  const seconds = lag / ENV_HZ;
  const unsure = Math.min(shift.pewnosc, PEWNOSC_OK - 0.01);
  const at = _wspolne(a.kr, b.kr, lag);
  if (at < 0) return { lag: seconds, pewnosc: unsure, ncc: 0, event: null };
  const event = at / ENV_HZ;
  const { ncc, dt } = verify(a.pcm, b.pcm, event, event - seconds, RATE);
  const isConfirmed = ncc >= NCC_OK;
  // Two different knocks in quiet rooms fit well too, but nothing else in the recordings does.
  const isSure = isConfirmed ? isClear : shift.pewnosc >= CLEAR_WINNER && likeness(a, b, lag) >= ALIKE;
  return {
    lag: isConfirmed ? seconds - dt : seconds,
    pewnosc: isSure ? Math.max(shift.pewnosc, PEWNOSC_OK) : unsure,
    ncc,
    event,
  };
}
