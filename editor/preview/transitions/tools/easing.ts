// The curves by which transitions move: progress in, eased progress out.

import { clamp } from '../../../base/values/numbers';

/** How far a part of a transition is that begins at `start` and lasts `length`, 0..1. */
export const phase = (p: number, start: number, length: number): number => clamp((p - start) / length, 0, 1);

const BACK = 1.70158;
const settle = (q: number): number => 1 - Math.exp(-4 * q) * (Math.cos(6 * q) + (4 / 6) * Math.sin(6 * q));

export const TEASE = {
  inCubic: (p: number): number => p ** 3,
  outCubic: (p: number): number => 1 - (1 - p) ** 3,
  inOutCubic: (p: number): number => (p < 0.5 ? 4 * p ** 3 : 1 - (2 - 2 * p) ** 3 / 2),
  outQuint: (p: number): number => 1 - (1 - p) ** 5,
  inExpo: (p: number): number => (p <= 0 ? 0 : 2 ** (10 * p - 10)),
  inOutSine: (p: number): number => (1 - Math.cos(Math.PI * p)) / 2,
  inBack: (p: number, s = BACK): number => (s + 1) * p ** 3 - s * p ** 2,
  outBack: (p: number, s = BACK): number => 1 + (s + 1) * (p - 1) ** 3 + s * (p - 1) ** 2,
  /** Winds up the other way and overshoots; both grow with `s`. */
  inOutBack: (p: number, s = BACK): number =>
    p < 0.5
      ? ((2 * p) ** 2 * ((s + 1) * 2 * p - s)) / 2
      : ((2 * p - 2) ** 2 * ((s + 1) * (2 * p - 2) + s) + 2) / 2,
  /** Starts at rest, overshoots to 1.13 in the middle and ends exactly at 1. */
  spring: (p: number): number => (p <= 0 ? 0 : p >= 1 ? 1 : settle(p) + (1 - settle(1)) * p),
};
