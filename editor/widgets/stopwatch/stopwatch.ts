// The stopwatch: the time since its own start on the timeline.
import { withLabel } from '../core/label';
import { boxOfLines, paintLines } from '../core/painting';
import type { WidgetKind } from '../core/types';
import { _propsStopwatch } from './panel';
import { defaults, elapsed, read, type Stopwatch } from './time';
import { stopwatchText } from './time-text';

const stopwatchContent = (w: Stopwatch, seconds: number): string => withLabel(stopwatchText(w, seconds), w);

/** Seconds. */
const SAMPLE = 754.36;

export const stopwatch: WidgetKind = {
  group: 'time',
  ico: '⏱️',
  defaults,
  text: {
    size: 84,
    font: 'Bahnschrift',
    stroke: '#000000',
    strokeW: 5,
    bold: true,
    shadowBlur: 0.14,
    shadowY: 0.05,
  },
  paint(g, t, options) {
    const { clip, tl } = options;
    const seconds = clip && tl !== undefined ? elapsed(clip, tl) : SAMPLE;
    paintLines(g, t, stopwatchContent(read(t.widget), seconds), options);
  },
  box(t) {
    const w = read(t.widget);
    // Seconds alone soon have a digit more than at their start.
    return boxOfLines(t, stopwatchContent(w, w.format === 'ss.cc' ? SAMPLE : 0));
  },
  props: _propsStopwatch,
};
