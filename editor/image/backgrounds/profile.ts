// The shapes of the boundary between the two parts of a landscape.
import { clamp } from '../../base/values/numbers';
import { mulberry32, type Random } from '../../base/values/random';
import type { BgSpec } from '../../model/types';
import { numberOr } from './spec';

/** The height above the base line at `u`, 0..1 across the frame; about 0..1 as well. */
type Profile = (u: number) => number;

const MOST_WAVES = 24;

/** A seeded generator of numbers in 0..1: the same landscape in the preview, in the film and on its tile. */
export const _los = (seed: number): Random => mulberry32(Math.imul(seed, 2654435761) || 1);

/** Part of how saved landscapes look: a full turn would move their waves. */
const PHASE = 6.28;

const wave = (turns: number, phase: number): number => Math.sin(2 * Math.PI * turns + phase);

/** Between values that are spread evenly over 0..1. */
function interpolate(values: number[], t: number): number {
  const x = t * (values.length - 1);
  const i = Math.min(values.length - 2, Math.floor(x));
  return values[i] + (values[i + 1] - values[i]) * (x - i);
}

/** `n` is the number of periods. */
const SHAPES = {
  line: () => () => 0,
  waves: (n, random) => {
    const phase = random() * PHASE;
    return (u) => 0.5 + 0.5 * wave(n * u, phase);
  },
  hills: (n, random) => {
    const phases = [random() * PHASE, random() * PHASE, random() * PHASE];
    return (u) =>
      0.5 +
      0.5 *
        (0.6 * wave(n * u * 0.5, phases[0]) +
          0.28 * wave(n * u * 0.93, phases[1]) +
          0.12 * wave(n * u * 2.1, phases[2]));
  },
  mountains: (n, random) => {
    const count = 2 * n + 2;
    const ridge = Array.from({ length: count + 1 }, (_, i) =>
      i % 2 ? 0.55 + 0.45 * random() : 0.1 + 0.3 * random(),
    );
    const rocks = Array.from({ length: 4 * count + 1 }, () => random() - 0.5);
    return (u) => clamp(interpolate(ridge, u) + 0.08 * interpolate(rocks, u), 0, 1);
  },
  forest: (n, random) => {
    const trees: { middle: number; half: number; height: number }[] = [];
    for (let x = -0.02; x < 1.02;) {
      const width = (0.6 + 0.8 * random()) / (6 * n);
      const height = 0.45 + 0.55 * random();
      trees.push({ middle: x + width / 2, half: width / 2, height });
      x += width * (0.55 + 0.3 * random());
    }
    return (u) =>
      Math.max(0.15, ...trees.map(({ middle, half, height }) => height * (1 - Math.abs(u - middle) / half)));
  },
  arc: () => (u) => 1 - (2 * u - 1) ** 2,
} satisfies Record<string, (n: number, random: () => number) => Profile>;

/** In the order of the properties panel. */
export const KSZTALTY = Object.keys(SHAPES) as (keyof typeof SHAPES)[];

export function profil({ shape, waves, seed }: BgSpec): Profile {
  const known = KSZTALTY.find((name) => name === shape) ?? 'line';
  const n = clamp(Math.round(numberOr(waves, 0) || 3), 1, MOST_WAVES);
  return SHAPES[known](n, _los(numberOr(seed, 0) || 1));
}
