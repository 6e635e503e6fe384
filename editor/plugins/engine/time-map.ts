// Fits a widget's template into clips of any length: its start and end keep their speed.
import type { WidgetDefinition } from '../../../common/bridge';

type Timing = WidgetDefinition['time'];

/** Seconds that rounding may cost. */
const EDGE = 1e-6;

function sections({ dur, in: start, out: end }: Timing) {
  const a = Math.min(start || 0, dur);
  const b = Math.min(end || 0, dur - a);
  return { a, b, mid: dur - a - b };
}

/** The template's second that a widget of `d` seconds shows after `t`. */
export function timeMap(time: Timing, d: number, t: number): number {
  const { a, b, mid } = sections(time);
  if (!(d > 0)) return 0;
  if (d <= a + b + EDGE) return (t * time.dur) / d;
  if (t < a) return t;
  if (t >= d - b - EDGE) return time.dur - (d - t);
  const u = t - a;
  if (mid <= 0) return a;
  if (time.mode === 'loop') return a + (u % mid);
  if (time.mode === 'hold') return a + Math.min(u, mid - EDGE);
  return a + (u * mid) / (d - a - b);
}

/** When the template's second `tt` is shown first; that may be after the widget's end. */
export function invTime(time: Timing, d: number, tt: number): number {
  const { a, b, mid } = sections(time);
  const end = time.dur - b;
  if (d <= a + b + EDGE) return (tt * d) / time.dur;
  if (tt < a) return tt;
  if (tt > end || (b > 0 && tt === end)) return d - (time.dur - tt);
  return time.mode === 'stretch' && mid > 0 ? a + ((tt - a) * (d - a - b)) / mid : tt;
}
