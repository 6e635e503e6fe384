// The figures of a trip: how far, how long and how fast, from the values of a speedometer.
import { withRoom } from '../core/painting';
import type { WidgetKind, WidgetText } from '../core/types';
import { drawTrip, layout } from './draw';
import { _sample, type Figures, statsAt } from './figures';
import { tripPanel } from './panel';
import { readTrip, tripDefaults, unitsOf, type Units } from './settings';
import { table } from './table';

/** Without a speedometer or readings: it still shows where it stands. */
const nothing = (units: Units): Figures => ({
  dist: 0,
  time: 0,
  max: null,
  avg: null,
  now: null,
  at: 0,
  table: null,
  units,
});

/** Of each widget when it was drawn last: its box has room for them. */
const units = new WeakMap<WidgetText['widget'], Units>();

export const trip: WidgetKind = {
  group: 'vehicle',
  ico: '🗺️',
  place: 'bl',
  perClip: ['srcId', 'title'],
  defaults: tripDefaults,
  text: {
    size: 44,
    font: 'Bahnschrift',
    bold: true,
    shadowBlur: 0.3,
    shadowY: 0.08,
  },
  graphic: () => true,
  paint(g, t, options) {
    const w = readTrip(t.widget);
    const { clip, tl } = options;
    if (!clip || tl === undefined) return drawTrip(g, t, w, _sample(unitsOf('')), options);
    const measured = table(clip, w.srcId);
    units.set(t.widget, measured?.units ?? unitsOf(''));
    const figures = measured?.hasValues ? statsAt(measured, w, tl) : nothing(measured?.units ?? unitsOf(''));
    drawTrip(g, t, w, figures, options);
  },
  box: (t) => withRoom(layout(t, readTrip(t.widget), units.get(t.widget) ?? unitsOf(''))),
  props: tripPanel,
};
