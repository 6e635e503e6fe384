// When a clip has position keys.
import { KF } from '../../model/keyframes';
import type { Clip } from '../../model/types';

/** In its own seconds; keys of `x` and `y` in the same frame count once. */
export function _posTimes(clip: Clip): number[] {
  const times: number[] = [];
  for (const { t } of ['x', 'y'].flatMap((axis) => KF._arr(clip, axis) ?? []))
    if (!times.some((known) => Math.abs(known - t) <= KF.TOL)) times.push(t);
  return times.sort((a, b) => a - b);
}
