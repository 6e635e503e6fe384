// The stopwatch: the time since its own start on the timeline.
import type { Clip } from '../../model/types';
import { _realElapsed } from '../core/films';
import { readSettings } from '../core/kinds';
import { boxOfLines, paintLines } from '../core/painting';
import type { WidgetClip, WidgetKind, WidgetSettings } from '../core/types';
import { stopwatchText } from './time-text';

const defaults = () => ({
  format: 'hh:mm:ss',
  decSep: '.',
  label: '',
  labelPos: 'before',
  startAt: 0,
  stopAt: null as number | null,
  /** Follows the film's speed. */
  realTime: false,
});
type Stopwatch = ReturnType<typeof defaults>;

const read = (w: WidgetSettings): Stopwatch => readSettings(defaults(), w);

/** The time with the label beside it. */
export function stopwatchContent(w: Stopwatch, seconds: number): string {
  const time = stopwatchText(w, seconds);
  const label = w.label.trim();
  if (!label) return time;
  if (w.labelPos === 'above') return `${label}\n${time}`;
  if (w.labelPos === 'below') return `${time}\n${label}`;
  return w.labelPos === 'after' ? `${time} ${label}` : `${label} ${time}`;
}

/** What a clock that starts and stops shows `tl` seconds after the clip's start. */
export function elapsed(clip: Clip, tl: number): number {
  const { startAt, stopAt, realTime } = read((clip as WidgetClip).text.widget);
  const from = Math.max(0, startAt);
  const to = stopAt !== null && stopAt > from ? Math.min(tl, stopAt) : tl;
  if (to <= from) return 0;
  return realTime ? _realElapsed(clip, clip.start + from, clip.start + to) : to - from;
}

/** Seconds. */
const SAMPLE = 754.36;

export const stopwatch: WidgetKind = {
  group: 'time',
  ico: '⏱️',
  defaults,
  text: {
    size: 84,
    font: 'Bahnschrift',
    color: '#ffffff',
    stroke: '#000000',
    strokeW: 5,
    bold: true,
    shadow: true,
    shadowColor: '#000000',
    shadowBlur: 0.14,
    shadowY: 0.05,
  },
  paint(g, t, options) {
    const { clip, tl } = options;
    const seconds = clip && tl !== undefined ? elapsed(clip, tl) : SAMPLE;
    paintLines(g, t, stopwatchContent(read(t.widget), seconds), options);
  },
  box: (t) => boxOfLines(t, stopwatchContent(read(t.widget), 0)),
  props() {
    // not built yet
  },
};
