// The moments in a widget's settings stay in their place of the film when its clip is cut, trimmed or runs faster.
import { deepClone } from '../../base/values/deep-clone';
import type { ClipTimes } from '../../model/clips/clip-times';
import { pieceTimes } from '../../model/clips/piece';
import { moveMoments, shiftTimes } from '../engine/instance';
import { resolve } from './resolve';

const whole = pieceTimes('pw');

export const widgetTimes: ClipTimes = {
  split(left, right, cut) {
    whole.split(left, right, cut);
    const resolved = resolve(right);
    if (resolved) shiftTimes(resolved.def, right, cut);
  },
  shift(clip, delta) {
    whole.shift(clip, delta);
    const resolved = resolve(clip);
    if (resolved) shiftTimes(resolved.def, clip, delta);
  },
  move(clip, moved) {
    const resolved = resolve(clip);
    if (!resolved) return;
    clip.pw = deepClone(clip.pw!);
    moveMoments(resolved.def, clip.pw.params, moved);
  },
  scale: whole.scale,
  isFilmLong: (clip) => resolve(clip)?.def.fitDuration === 'video',
};
