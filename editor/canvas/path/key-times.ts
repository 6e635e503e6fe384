// When a clip has position keys, and where the playhead stands among them.
import { KF } from '../../model/keyframes';
import { localTime } from '../../model/prop-access';
import type { Clip } from '../../model/types';

/** In the clip's own seconds; keys of `x` and `y` in the same frame count once. */
export function _posTimes(clip: Clip): number[] {
  const frame = KF.TOL;
  const times: number[] = [];
  for (const { t } of ['x', 'y'].flatMap((axis) => KF._arr(clip, axis) ?? []))
    if (!times.some((known) => Math.abs(known - t) < frame)) times.push(t);
  return times.sort((a, b) => a - b);
}

/** `time` is where keys are written, on the timeline; the rest counts in the clip's own seconds. */
export function _kfBarState(clip: Clip, time: number) {
  const frame = KF.TOL;
  const lt = localTime(clip, time);
  const times = _posTimes(clip);
  return {
    lt,
    times,
    /** The key on which the playhead stands. */
    here: times.find((t) => Math.abs(t - lt) < frame),
    prev: times.findLast((t) => t <= lt - frame),
    next: times.find((t) => t >= lt + frame),
  };
}
