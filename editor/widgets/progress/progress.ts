// The progress widget: how far its own time on the timeline has run, as a number, ring, bar and more.
import { boxOfLines, paintLines, withRoom } from '../core/painting';
import type { WidgetKind } from '../core/types';
import { drawProgress } from './draw';
import { _progLayout } from './layout';
import { _propsProgress } from './panel';
import { PROG_LINEAR, progressDefaults, readProgress } from './settings';
import { progressAt, progressContent } from './value';

/** How far a still sample got. */
const SAMPLE = 0.64;

/**
 * Settings are read anew through `readProgress` on each call, so damaged ones never reach the
 * painting.
 */
export const progress: WidgetKind = {
  group: 'numbers',
  ico: '📊',
  place: 'tl',
  defaults: progressDefaults,
  text: {
    size: 70,
    font: 'Bahnschrift',
    color: '#ffffff',
    stroke: '#000000',
    strokeW: 3,
    bold: true,
    shadow: true,
    shadowColor: '#000000',
    shadowBlur: 0.18,
    shadowY: 0.04,
  },
  graphic: (t) => readProgress(t.widget).style !== 'number',
  paint(g, t, options) {
    const { clip, tl } = options;
    const w = readProgress(t.widget);
    // Time 0 is a valid start, hence the comparison with undefined. Without a clip or a time, the
    // sample is shown.
    const p = clip && tl !== undefined ? progressAt(clip, w, tl) : SAMPLE;
    if (w.style === 'number') paintLines(g, t, progressContent(w, p), options);
    else drawProgress(g, t, w, p, options);
  },
  box(t) {
    const w = readProgress(t.widget);
    // Measured at 100 %, so that the box stays the same while the number runs.
    if (w.style === 'number') return boxOfLines(t, progressContent(w, 1));
    return withRoom(_progLayout(t, w));
  },
  // The factor is meant for the whole width, but only the bar stretches. With a width of 600, a
  // bar of 490 and a factor of 1.2, the bar becomes 490 + 120 = 610 and the whole 720. False means
  // that nothing was changed here.
  lengthen({ text }, factor) {
    const w = readProgress(text.widget);
    if (!PROG_LINEAR.includes(w.style) || w.style === 'barV') return false;
    const at = _progLayout(text, w);
    text.widget.len = Math.max(1, (at.L - at.w * (1 - factor)) / at.S);
    return true;
  },
  props: _propsProgress,
};
