// The counter: a number that runs from one value to another.
import { withLabel } from '../core/label';
import { paintLines, textBox } from '../core/painting';
import type { WidgetKind } from '../core/types';
import { drawDrums, drumsOf } from './drums';
import { counterDefaults, full, pop, readCounter, valueAt } from './number';
import { counterPanel } from './panel';

/** How far a still sample got. */
const SAMPLE = 0.7364;

export const counter: WidgetKind = {
  group: 'numbers',
  ico: '🔢',
  place: 'tc',
  dur: 6,
  perClip: ['vFrom', 'vTo'],
  defaults: counterDefaults,
  text: {
    size: 96,
    font: 'Bahnschrift',
    stroke: '#000000',
    strokeW: 5,
    bold: true,
    shadowBlur: 0.16,
    shadowY: 0.05,
  },
  /** It stands for a while once it has arrived. */
  onAdd({ text, duration }) {
    // Arrives after 70% of the clip, but after 4 s at the latest: 6 s would give 4.2 and is cut to
    // 4, while 3 s gives 2.1.
    text.widget.stopAt = Math.round(Math.min(4, 0.7 * duration) * 100) / 100;
  },
  graphic: (t) => readCounter(t.widget).look === 'roll',
  paint(g, t, options) {
    const w = readCounter(t.widget);
    const { clip, tl } = options;
    const isLive = clip !== undefined && tl !== undefined;
    // Without a clip and a time the value is taken straight from the two ends: from 0 to 1000 the
    // sample stands at 736.4, before `full` writes it.
    const value = isLive ? valueAt(clip, w, tl) : w.vFrom + (w.vTo - w.vFrom) * SAMPLE;
    const scale = isLive ? pop(clip, w, tl) : 1;
    // Scales around the origin before either look is drawn, so drums and plain lines pop alike.
    g.scale(scale, scale);
    if (w.look === 'roll') drawDrums(g, t, w, value, options);
    else paintLines(g, t, withLabel(full(w, value), w), options);
  },
  box(t) {
    const w = readCounter(t.widget);
    if (w.look === 'roll') {
      const { w: width, h } = drumsOf(t, w);
      return { w: width + 30, h: h + 20 };
    }
    // Measures both ends of the run and not the value of the moment, so the box stays the same
    // while the number changes.
    return textBox(
      t,
      [w.vFrom, w.vTo].map((value) => withLabel(full(w, value), w)),
    );
  },
  props: counterPanel,
};
