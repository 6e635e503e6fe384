// What the dialog asks for: the film's size in pixels, its frame rate, and the part of the timeline that it shows.
import { clamp } from '../../base/values/numbers';
import { field } from '../../base/window/elements';
import { fmtTime, parseTime } from '../../base/values/time-texts';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';

/** A playhead this close to an end of the timeline, in seconds, leaves nothing worth exporting beyond it. */
const SHORTEST = 0.05;
/** Keeps lengths like 1.1 s, which end just after their last frame by rounding, from getting a black one more. */
const FRAME_SLACK = 1e-6;

export function resolution(): { w: number; h: number } {
  const lines = Number(field('expRes').value);
  const columns = (lines / 9) * 16;
  return field('expOrient').value === 'portrait' ? { w: lines, h: columns } : { w: columns, h: lines };
}

export const filmFps = (): number => Number(field('expFps').value);

export const frameCount = (seconds: number, fps: number): number =>
  Math.max(1, Math.ceil(seconds * fps - FRAME_SLACK));

/** Seconds of the timeline. */
export function range(): { t0: number; t1: number } {
  const total = S.totalDuration();
  const whole = { t0: 0, t1: total };
  switch (field('expRange').value) {
    case 'playhead':
      return { t0: clamp(Playback.editTime(), 0, total - SHORTEST), t1: total };
    case 'toPlayhead': {
      const t1 = clamp(Playback.editTime(), 0, total);
      return t1 < SHORTEST ? whole : { t0: 0, t1 };
    }
    case 'custom': {
      const t0 = Math.max(0, parseTime(field('expStart').value) || 0);
      const end = field('expEnd').value;
      const t1 = parseTime(end);
      // The field shows tenths: a rounded end of the timeline still means all of it.
      const isEnd = !(t1 > 0 && t1 < total) || end.trim() === fmtTime(total);
      const chosen = { t0, t1: isEnd ? total : t1 };
      return chosen.t1 > chosen.t0 ? chosen : whole;
    }
    default:
      return whole;
  }
}
