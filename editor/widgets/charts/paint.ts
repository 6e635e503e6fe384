// Draws a chart in the way of its kind.
import type { Ctx } from '../../preview/types';
import type { PaintOptions, WidgetText } from '../core/types';
import { G } from './kit/g';
import { orbitAt } from './kit/moment';
import { S0 } from './kit/s0';
import { drawBars3d } from './bars3d/bars3d';
import { drawColumns } from './columns';
import { drawDonut } from './donut/donut';
import { drawLine } from './line/line';
import { drawRace } from './race';
import { drawRadial } from './radial';
import { readChart } from './settings';
import { drawTour } from './tour/draw';
import type { DrawFn } from './types';

/** By the ids of kinds. Whatever isn't here is drawn as a race. */
const DRAW = new Map<string, DrawFn>([
  ['chartRace', drawRace],
  ['chartColumns', drawColumns],
  ['chartBars3d', drawBars3d],
  ['chartLine', drawLine],
  ['chartDonut', drawDonut],
  ['chartRadial', drawRadial],
]);

export function paint(g: Ctx, { widget }: WidgetText, { clip, tl, rest }: PaintOptions): void {
  const time = clip && tl;
  const read = readChart(widget);
  const w = { ...read, _rest: rest, _orbit: orbitAt(read, time) };
  const d = S0.data(w);
  g.save();
  try {
    if (widget.kind === 'chartTour') {
      drawTour(g, w, d, clip, time);
      return;
    }
    const bars = G.topN(w.sort ? w : { ...w, topN: Infinity }, d.cats.length);
    const timing = S0.timing(clip, time, w, d.periods.length, bars);
    const state = S0.frame(d, timing.fi, w, timing.pace);
    (DRAW.get(widget.kind) ?? drawRace)(g, w, d, state, timing);
  } finally {
    g.restore();
  }
}
