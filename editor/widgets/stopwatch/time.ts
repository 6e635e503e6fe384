// What a stopwatch measures.
import type { Clip } from '../../model/types';
import { _realElapsed } from '../core/films';
import { readSettings } from '../core/kinds';
import type { WidgetClip, WidgetSettings } from '../core/types';

export const defaults = () => ({
  format: 'hh:mm:ss',
  decSep: '.',
  label: '',
  labelPos: 'before',
  startAt: 0,
  stopAt: null as number | null,
  /** Counts the time of the recording: faster while the film under it runs faster. */
  realTime: false,
});
export type Stopwatch = ReturnType<typeof defaults>;

export const read = (w: WidgetSettings): Stopwatch => readSettings(defaults(), w);

/** What a clock that is started and stopped shows `tl` seconds after its clip's start. */
export function elapsed(clip: Clip, tl: number): number {
  const { startAt, stopAt, realTime } = read((clip as WidgetClip).text.widget);
  const from = Math.max(0, startAt);
  const to = stopAt !== null && stopAt > from ? Math.min(tl, stopAt) : tl;
  if (to <= from) return 0;
  return realTime ? _realElapsed(clip.start + from, clip.start + to) : to - from;
}
