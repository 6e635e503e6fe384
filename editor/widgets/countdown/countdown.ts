// The countdown: the time that is left until a moment of the film.
import { withLabel } from '../core/label';
import { textBox, withRoom } from '../core/painting';
import type { WidgetKind } from '../core/types';
import { drawCountdown, momentOf, sizesOf } from './draw';
import { countdownPanel } from './panel';
import { countdownDefaults, countdownText, readCountdown } from './time';

/** Seconds after zero in which its caption stays. */
const AFTER_ZERO = 2;

export const countdown: WidgetKind = {
  group: 'time',
  ico: '⏳',
  place: 'c',
  perClip: ['endText'],
  defaults: countdownDefaults,
  text: {
    size: 120,
    font: 'Bahnschrift',
    stroke: '#000000',
    strokeW: 6,
    bold: true,
    shadowBlur: 0.16,
    shadowY: 0.05,
  },
  // In "end" mode the clip's own length is the length of the countdown, so `secs` has no say and a
  // new one gets 12 seconds. Otherwise 10 s gives 12 and 0.5 s gives 3, the least.
  dur(w) {
    const { mode, secs } = readCountdown(w);
    return mode === 'end' ? 12 : Math.max(3, Math.round((secs + AFTER_ZERO) * 10) / 10);
  },
  graphic: (t) => readCountdown(t.widget).look !== 'text',
  paint: (g, t, options) => drawCountdown(momentOf(g, t, options)),
  box(t) {
    const w = readCountdown(t.widget);
    if (w.look !== 'text') {
      const { w: width, h, label } = sizesOf(t, w);
      return withRoom({ w: width, h: h + (w.label.trim() ? 1.5 * label : 0) });
    }
    // No clip is at hand here, so "end" mode is measured as if it ran 600 s, which "auto" writes
    // as "10:00". The box has to hold both the first number and what stands at zero.
    const whole = w.mode === 'end' ? 600 : Math.max(1, w.secs);
    const contents = [countdownText(w, whole, whole), w.endText.trim() || '0'];
    return textBox(
      t,
      contents.map((number) => withLabel(number, w)),
    );
  },
  props: countdownPanel,
};
