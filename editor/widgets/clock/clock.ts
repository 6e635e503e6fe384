// The clock: a dial whose hands show a time of day.
import { withRoom } from '../core/painting';
import type { WidgetKind } from '../core/types';
import { drawClock, radius } from './draw';
import { clockPanel } from './panel';
import { clockDefaults, LOOKS, readClock } from './settings';
import { timeAt } from './time';

/** Of a still sample: 10:10:32. */
const SAMPLE = 36_632;

export const clock: WidgetKind = {
  group: 'time',
  ico: '🕰️',
  perClip: ['startClock', 'endClock'],
  defaults: clockDefaults,
  text: {
    size: 64,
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
    const size = 2 * radius(t);
    return withRoom({ w: size, h: size });
  },
  props: clockPanel,
};
