// The names and values at the heads of lines.
import type { Ctx } from '../../../preview/types';
import { _mix } from '../../core/parts';
import { paced } from '../../core/times';
import { valueLook } from '../bar';
import { G } from '../kit/g';
import { labelsIn } from '../kit/labels';
import { S0 } from '../kit/s0';
import { longestValues } from '../kit/values';
import type { ChartSettings } from '../settings';
import type { ChartArea, ChartTiming, Ready } from '../types';
import { valueAt, type Series } from './film';

/** Seconds before and after two lines cross in which their labels pass one another. */
const PASSING = 0.3;
const STEP = 0.05;

/** The places of the lines' labels from the top: on its way to another one a label lies between both. */
export function labelPlaces(
  series: Series[],
  { t, later }: ChartTiming,
): { rank: number[]; goals: number[] } {
  const rank = series.map(() => 0);
  const goals: number[] = [];
  let weights = 0;
  for (let step = Math.ceil((t - PASSING) / STEP); step * STEP < t + PASSING; step++) {
    const away = step * STEP - t;
    const weight = 1 - paced(Math.min(1, Math.abs(away) / PASSING), 'smooth');
    const now = series.map((line) => valueAt(line, later(away)));
    const order = now.map((_, i) => i).sort((a, b) => now[b] - now[a]);
    for (const [place, i] of order.entries()) {
      rank[i] += weight * place;
      goals[i] = place;
    }
    weights += weight;
  }
  return { rank: rank.map((sum) => sum / weights), goals };
}

/** Share of the area's width that the labels may take. */
const LABELS = 0.32;
/** Height of a label on one line, in sizes. */
const PITCH = 1.15;

export interface HeadLabels {
  width: number;
  height: number;
  draw(i: number, value: number, x: number, y: number): void;
}

/** Name and value stand side by side, or one above the other where they are long. */
export function headLabels(
  g: Ctx,
  w: ChartSettings,
  d: Ready,
  series: Series[],
  area: ChartArea,
  room: number,
  fpx: number,
): HeadLabels {
  const names = series.map(({ k }) => d.cats[k].name);
  // Dark colours can't be read on the card.
  const colours = series.map(({ k }) => _mix(S0.color(d, k, w), w.textColor, 0.45));
  const most = LABELS * area.w;
  const size = Math.min(fpx, room / (PITCH * series.length));
  const gap = 0.5 * size;
  const { written, vpx, width } = valueLook(g, w, d, 0.6 * most, 0.85 * size);
  const longest = Math.max(...names.map((name) => G.measure(g, w, name, size)));

  if (longest + gap + width > most) {
    const stacked = labelsIn(g, w, names, longestValues(w, d), most, fpx);
    if (stacked.height * series.length <= room)
      return {
        width: most,
        height: stacked.height,
        draw: (i, value, x, y) =>
          stacked.draw({ name: names[i], value: S0.fmt(value, w, d), x, y, nameColour: colours[i] }),
      };
  }
  const nameWidth = Math.min(longest, most - gap - width);
  const cut = names.map((name) => G.cut(g, w, name, nameWidth, size));
  return {
    width: nameWidth + gap + width,
    height: PITCH * size,
    draw(i, value, x, y) {
      G.text(g, w, cut[i], x, y, size, { color: colours[i] });
      const valueX = x + G.measure(g, w, cut[i], size) + gap;
      G.number(g, w, S0.fmt(value, written, d), valueX, y, vpx, { bold: false });
    },
  };
}
