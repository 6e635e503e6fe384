// The subscribe button: a cursor clicks "Like", "Subscribe" and the bell.
import { withRoom } from '../core/painting';
import type { WidgetKind } from '../core/types';
import { drawSubscribe, layout } from './draw';
import { subscribePanel } from './panel';
import { readSubscribe, subscribeDefaults } from './settings';

export const subscribe: WidgetKind = {
  group: 'channel',
  ico: '🔔',
  place: 'bc',
  dur: 5,
  defaults: subscribeDefaults,
  text: {
    size: 40,
    font: 'Segoe UI',
    bold: true,
    shadowBlur: 0.35,
    shadowY: 0.08,
  },
  graphic: () => true,
  paint: drawSubscribe,
  /** The cursor comes from outside. */
  box: (t) => withRoom(layout(t, readSubscribe(t.widget))),
  props: subscribePanel,
};
