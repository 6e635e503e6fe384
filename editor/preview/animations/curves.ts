// The time curves of animations: progress in, eased progress out.
import { TEASE } from '../transitions/tools/easing';

function bounce(p: number): number {
  const n = 7.5625;
  const d = 2.75;
  if (p < 1 / d) return n * p ** 2;
  if (p < 2 / d) return n * (p - 1.5 / d) ** 2 + 0.75;
  if (p < 2.5 / d) return n * (p - 2.25 / d) ** 2 + 0.9375;
  return n * (p - 2.625 / d) ** 2 + 0.984375;
}

function elastic(p: number): number {
  if (p <= 0) return 0;
  return p >= 1 ? 1 : 2 ** (-10 * p) * Math.sin(((10 * p - 0.75) * 2 * Math.PI) / 3) + 1;
}

/** "back" and "elastic" rise above 1 before they settle. */
export const EASINGS = {
  linear: (p: number): number => p,
  'ease-out': TEASE.outCubic,
  'ease-in': TEASE.inCubic,
  'ease-in-out': TEASE.inOutCubic,
  back: TEASE.outBack,
  elastic,
  bounce,
} satisfies Record<string, (p: number) => number>;

export type Curve = keyof typeof EASINGS;
