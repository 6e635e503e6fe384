// The subscribe button: a cursor clicks "Like", "Subscribe" and the bell.
import type { WidgetKind } from '../core/types';
import { drawSubscribe, layout } from './draw';
import { subscribePanel } from './panel';
import { readSubscribe, subscribeDefaults } from './settings';

/** Around the card, in px; the cursor comes from outside. */
const MARGIN = 24;

export const subscribe: WidgetKind = {
  group: 'channel',
  ico: '🔔',
  place: 'bc',
  dur: 5,
  defaults: subscribeDefaults,
  text: {
    size: 40,
    font: 'Segoe UI',
    color: '#ffffff',
    stroke: '',
    strokeW: 0,
    bold: true,
    shadow: true,
    shadowColor: '#000000',
    shadowBlur: 0.35,
    shadowY: 0.08,
  },
  graphic: () => true,
  paint: drawSubscribe,
  box(t) {
    const { w, h } = layout(t, readSubscribe(t.widget));
    return { w: w + MARGIN, h: h + MARGIN };
  },
  props: subscribePanel,
};
