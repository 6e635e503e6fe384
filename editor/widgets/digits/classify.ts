// Compares a digit with the templates.
import type { DigitTemplate, Shape } from './types';

/** The largest distance at which a digit counts as read. */
const DMAX = 0.085;
/** By this share it must be nearer than any other digit. */
const CMIN = 0.04;
/** Factor of the distances of learned templates. */
const LEARN_BONUS = 1;

export interface Classification {
  d: number;
  dist: number;
  /** The share by which the next digit is farther away. */
  conf: number;
  /** The digit for which general templates speak against the learned ones. */
  konflikt?: number;
}

export const isRead = ({ dist, conf }: Classification): boolean => dist <= DMAX && conf >= CMIN;
export const isSure = ({ dist, conf }: Classification): boolean => dist <= 0.85 * DMAX && conf >= 2 * CMIN;

/** Gives up with Infinity once it is clear that it won't be below `limit`. */
function _dist(a: Shape, b: Shape, limit = Infinity): number {
  const n = a.f.length;
  let sum = 0.25 * n * (a.a - b.a) ** 2;
  for (let i = 0; i < n;) {
    if (sum >= limit * n) return Infinity;
    // A few rows at a time: asking after each cell would take longer than it saves.
    for (const end = i + 48; i < end; i++) sum += (a.f[i] - b.f[i]) ** 2;
  }
  return sum / n;
}

/** The smallest distance for each digit, as far as it can matter for the nearest digit and the next one. */
function distancesTo(shape: Shape, templates: DigitTemplate[], isLearned: boolean): number[] {
  const distances = Array<number>(10).fill(Infinity);
  const weight = isLearned ? LEARN_BONUS : 1;
  let limit = Infinity;
  for (const template of templates) {
    if (Boolean(template.learned) !== isLearned) continue;
    const distance = weight * _dist(shape, template, limit / weight);
    if (distance >= distances[template.d]) continue;
    distances[template.d] = distance;
    limit = distances.toSorted((a, b) => a - b)[1];
  }
  return distances;
}

function nearest(distances: number[]): Classification {
  const dist = Math.min(...distances);
  const d = distances.indexOf(dist);
  const next = Math.min(...distances.filter((_, other) => other !== d));
  return { d, dist, conf: next === Infinity ? 1 : (next - dist) / (next + 1e-9) };
}

export function classify(shape: Shape, templates: DigitTemplate[]): Classification {
  const learned = distancesTo(shape, templates, true);
  const general = distancesTo(shape, templates, false);
  const best = nearest(learned.map((distance, d) => Math.min(distance, general[d])));
  // With only some digits taught, another one would be read as the taught one that it resembles.
  if (learned.some(Number.isFinite)) {
    const other = nearest(general);
    if (other.d !== best.d && isSure(other)) return { d: best.d, dist: Infinity, conf: 0, konflikt: other.d };
  }
  return best;
}
