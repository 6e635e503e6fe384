// When a clip has position keys, and where the playhead stands among them.
import { KF } from '../../model/keyframes';
import { localTime } from '../../model/prop-access';
import type { Clip } from '../../model/types';

/** Whether two times, in a clip's own seconds, belong to the same frame. */
const isSame = (a: number, b: number): boolean => Math.abs(a - b) < KF.TOL;

/** In the clip's own seconds; keys of `x` and `y` in the same frame count once. */
export function _posTimes(clip: Clip): number[] {
  const times: number[] = [];
  for (const { t } of ['x', 'y'].flatMap((axis) => KF._arr(clip, axis) ?? []))
    if (!times.some((known) => isSame(known, t))) times.push(t);
  return times.sort((a, b) => a - b);
}

/** `time` is where keys are written, on the timeline; the rest counts in the clip's own seconds. */
export function _kfBarState(clip: Clip, time: number) {
  const lt = localTime(clip, time);
  const times = _posTimes(clip);
  return {
    lt,
    times,
    /** The key on which the playhead stands. */
    here: times.find((t) => isSame(t, lt)),
    prev: times.findLast((t) => t < lt && !isSame(t, lt)),
    next: times.find((t) => t > lt && !isSame(t, lt)),
  };
}
