// Lines as a hand draws them: a little crooked, and past their corners. One seed always gives the same lines.
import { mulberry32, type Random } from '../../base/values/random';
import type { Point, Polyline } from './polylines';

export const seeded = (seed: number): Random =>
  mulberry32(Math.imul((seed | 0) + 0x9e3779b9, 2654435761) || 1);

/** A smooth wobble within −1..1 along a line whose places are 0..1. */
export function noise(random: Random): (place: number) => number {
  const waves = [
    { share: 0.6, frequency: 1 + 1.5 * random() },
    { share: 0.3, frequency: 2.5 + 2 * random() },
    { share: 0.1, frequency: 5 + 3 * random() },
  ].map((wave) => ({ ...wave, phase: 0 }));
  for (const wave of waves) wave.phase = 2 * Math.PI * random();
  return (place) =>
    waves.reduce(
      (sum, { share, frequency, phase }) => sum + share * Math.sin(2 * Math.PI * frequency * place + phase),
      0,
    );
}

export interface Hand {
  random: Random;
  /** How much it wobbles, 0..1. */
  rough: number;
  thick: number;
  /** How far it draws past the ends, against the usual. */
  overshoot?: number;
}

const POINT_DISTANCE = 14;
const FEWEST_POINTS = 8;

export function handLine([ax, ay]: Point, [bx, by]: Point, hand: Hand): Polyline {
  const { random, rough, thick, overshoot = 1 } = hand;
  const length = Math.hypot(bx - ax, by - ay) || 1;
  const [ux, uy] = [(bx - ax) / length, (by - ay) / length];
  // Which number becomes what is part of the shape that a seed stands for.
  const past = overshoot * (0.8 + 1.6 * rough) * thick * (0.6 + 0.8 * random());
  const start = -past * (0.4 + 0.6 * random());
  const end = length + past * (0.4 + 0.6 * random());
  const bow = (random() - 0.5) * 2 * rough * Math.min(0.04 * length, 2.5 * thick);
  const shiftAtStart = (random() - 0.5) * rough * thick * 1.4;
  const shiftAtEnd = (random() - 0.5) * rough * thick * 1.4;
  const wobble = noise(random);
  const steps = Math.max(FEWEST_POINTS, Math.round(length / POINT_DISTANCE));
  return Array.from({ length: steps + 1 }, (_, i) => {
    const v = i / steps;
    const along = start + (end - start) * v;
    const across =
      shiftAtStart +
      (shiftAtEnd - shiftAtStart) * v +
      Math.sin(Math.PI * v) * bow +
      0.35 * rough * thick * wobble(v);
    return [ax + along * ux - across * uy, ay + along * uy + across * ux];
  });
}
