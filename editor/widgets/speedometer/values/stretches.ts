// Puts stretches of a film together.
import type { Stretch } from '../types';

/** In the order of the film; those that are at most `gap` seconds apart become one. */
export function joined(stretches: Stretch[], gap: number): Stretch[] {
  const all: Stretch[] = [];
  for (const [from, to] of stretches.toSorted((a, b) => a[0] - b[0])) {
    const last = all.at(-1);
    if (last && from <= last[1] + gap) last[1] = Math.max(last[1], to);
    else all.push([from, to]);
  }
  return all;
}
