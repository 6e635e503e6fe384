// The clock: a dial whose hands show a time of day.
import type { WidgetKind } from '../core/types';
import { drawClock, radius } from './draw';
import { clockPanel } from './panel';
import { clockDefaults, LOOKS, readClock } from './settings';
import { timeAt } from './time';

/** Of a still sample: 10:10:32. */
const SAMPLE = 36_632;

/** Around the dial, in px. */
const MARGIN = 24;

export const clock: WidgetKind = {
  group: 'time',
  ico: '🕰️',
  perClip: ['startClock', 'endClock'],
  defaults: clockDefaults,
  text: {
    size: 64,
    shadow: true,
    shadowColor: '#000000',
    shadowBlur: 0.3,
    shadowY: 0.06,
    ...LOOKS.classic.text,
  },
  graphic: () => true,
  paint(g, t, options) {
    const w = readClock(t.widget);
    const { clip, tl } = options;
    drawClock(g, t, w, clip && tl !== undefined ? timeAt(clip, w, tl) : SAMPLE, options);
  },
  box(t) {
    const size = 2 * radius(t) + MARGIN;
    return { w: size, h: size };
  },
  props: clockPanel,
};
