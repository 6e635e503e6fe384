// How movements in widgets speed up and slow down; `x` is held to 0..1.
import { clamp } from '../../base/values/numbers';
import { paced } from './times';

export const ease = (x: number): number => paced(clamp(x, 0, 1), 'smooth');

/** Rises past 1 and settles there. */
export function outBack(x: number): number {
  const rest = clamp(x, 0, 1) - 1;
  return 1 + 2.70158 * rest ** 3 + 1.70158 * rest ** 2;
}
