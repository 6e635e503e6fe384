// Reads the arguments of drawing commands, which logic may have filled with anything.
import { clamp } from '../../../base/values/numbers';

/** Pixels; farther coordinates slow the surface down. */
const FARTHEST = 1e6;

export const isNumber = (value: unknown): boolean =>
  typeof value !== 'object' && Number.isFinite(Number(value));

/** 0 for what is no number. */
export const number = (value: unknown, min = -FARTHEST, max = FARTHEST): number =>
  clamp(isNumber(value) ? Number(value) : 0, min, max);

export function oneOf<Name extends string>(names: readonly Name[], value: unknown, missing: Name): Name {
  return names.find((name) => name === value) ?? missing;
}
