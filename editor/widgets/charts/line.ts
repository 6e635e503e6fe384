// The line race: lines run with the periods, and names and values ride at their heads.
import { _mix, _rgba, noShadow } from '../core/parts';
import { paced } from '../core/times';
import type { Ctx } from '../../preview/types';
import { clarity, valueLook } from './bar';
import { hasPeriod, textScale, titleOf } from './kit/card';
import { G } from './kit/g';
import { labelsIn } from './kit/labels';
import { leading, steadiness } from './kit/moment';
import { oncePerData } from './kit/once';
import { S0 } from './kit/s0';
import { spread } from './kit/spread';
import { fmtStep, longestValues } from './kit/values';
import type { ChartSettings } from './settings';
import type { ChartArea, ChartTiming, Ready } from './types';
import { U } from '../../base/u';

interface Series {
  /** Its category. */
  k: number;
  /**
   * One value for each period, or for each category when there is only a single line.
   */
  values: number[];
}

type Range = readonly [low: number, high: number];

interface Film {
  series: Series[];
  /** How far all of them have come up to each period. */
  reached: Range[];
}

/**
 * Gives back a new range, so the ones already stored in `reached` stay as they are.
 */
const widened = ([low, high]: Range, values: number[]): Range => [
  Math.min(low, ...values),
  Math.max(high, ...values),
];

/** Without periods there is a single line, across the categories. */
const filmOf = oncePerData((d, count): Film => {
  // A single line takes the first row as it is, and its `k` of 0 only picks a colour. Otherwise
  // each series is one column of the table, read down the periods.
  const series =
    d.periods.length < 2
      ? [{ k: 0, values: d.V[0] }]
      : leading(d, count).map((k) => ({ k, values: d.V.map((row) => row[k]) }));
  // Zero is always in the range, and the tiny upper end keeps low and high apart when all values
  // are zero or negative; `plot.y` divides by their distance.
  let range: Range = [0, 1e-9];
  const reached = series[0].values.map((_, p) => {
    range = widened(
      range,
      series.map(({ values }) => values[p]),
    );
    return range;
  });
  return { series, reached };
});

function valueAt({ values }: Series, x: number): number {
  // Between two periods the value runs straight: from 10 to 20 it is 12.5 at x = 0.25. On the last
  // period there is no next value, so the line stays at its own.
  const i = Math.floor(x);
  return values[i] + ((values[i + 1] ?? values[i]) - values[i]) * (x - i);
}

/** The scale grows with the lines, and never looks ahead. */
function rangeAt({ series, reached }: Film, x: number): Range {
  // Only the periods already passed count in full, then the heads as they are now. With 100
  // reached and a line halfway to 200, the upper end is 150, and 165 with the margin.
  const [low, high] = widened(
    reached[Math.floor(x)],
    series.map((line) => valueAt(line, x)),
  );
  return [1.1 * low, 1.1 * high];
}

/** Seconds before and after two lines cross in which their labels pass one another. */
const PASSING = 0.3;
const STEP = 0.05;

/** The places of the lines' labels from the top: on its way to another one a label lies between both. */
function labelPlaces(series: Series[], { t, later }: ChartTiming): { rank: number[]; goals: number[] } {
  const rank = series.map(() => 0);
  const goals: number[] = [];
  let weights = 0;
  // The samples lie on fixed multiples of `STEP`, not at fixed distances from `t`: from frame to
  // frame the same moments are looked at and only their weights change, so the mean glides. At t =
  // 1.02 they run from 0.75 to 1.3.
  for (let step = Math.ceil((t - PASSING) / STEP); step * STEP < t + PASSING; step++) {
    const away = step * STEP - t;
    // A sample weighs most at `t` itself and fades towards the edges of the window, so one that
    // enters or leaves causes no jump.
    const weight = 1 - paced(Math.min(1, Math.abs(away) / PASSING), 'smooth');
    const now = series.map((line) => valueAt(line, later(away)));
    // Largest value first. Equal ones keep the order of the series, so they don't swap back and
    // forth.
    const order = now.map((_, i) => i).sort((a, b) => now[b] - now[a]);
    for (const [place, i] of order.entries()) {
      rank[i] += weight * place;
      // Overwritten at each step: what remains is the order at the end of the window, the one the
      // labels are heading for.
      goals[i] = place;
    }
    weights += weight;
  }
  // A weighted mean of places: two lines that cross just at `t` both come out near 0.5 and meet
  // halfway.
  return { rank: rank.map((sum) => sum / weights), goals };
}

/** Share of the area's width that the labels may take. */
const LABELS = 0.32;
/** Height of a label on one line, in sizes. */
const PITCH = 1.15;

interface HeadLabels {
  /**
   * The plot gives up this much at its right, and `height` is what `spread` keeps free for each
   * label.
   */
  width: number;
  height: number;
  draw(i: number, value: number, x: number, y: number): void;
}

/** Name and value stand side by side, or one above the other where they are long. */
function headLabels(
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
  const colours = series.map(({ k }) => _mix(S0.color(d, k, w), w.textColor, 0.35));
  const most = LABELS * area.w;
  // All labels must fit below one another: 10 of them in 460 px can be 40 px at the most.
  const size = Math.min(fpx, room / (PITCH * series.length));
  const gap = 0.5 * size;
  const { written, vpx, width } = valueLook(g, w, d, 0.6 * most, 0.85 * size);
  const longest = Math.max(...names.map((name) => G.measure(g, w, name, size)));

  if (longest + gap + width > most) {
    const stacked = labelsIn(g, w, names, longestValues(w, d), most, fpx);
    // Stacked labels are taller. If they don't all fit into the room, the code goes on to the
    // single line and cuts the names instead.
    if (stacked.height * series.length <= room)
      return {
        width: most,
        height: stacked.height,
        draw: (i, value, x, y) =>
          stacked.draw({ name: names[i], value: S0.fmt(value, w, d), x, y, nameColour: colours[i] }),
      };
  }
  // With 320 px at most, a gap of 20 and values 120 wide, a name of 250 is cut to 180.
  const nameWidth = Math.min(longest, most - gap - width);
  const cut = names.map((name) => G.cut(g, w, name, nameWidth, size));
  return {
    width: nameWidth + gap + width,
    height: PITCH * size,
    draw(i, value, x, y) {
      G.text(g, w, cut[i], x, y, size, { color: colours[i] });
      // The value follows its own name, not a common column. Measuring is bold unless told
      // otherwise, just as the name is drawn.
      const valueX = x + G.measure(g, w, cut[i], size) + gap;
      G.number(g, w, S0.fmt(value, written, d), valueX, y, vpx, { bold: false });
    },
  };
}

/** Between the grid's numbers and the labels. */
interface Plot {
  left: number;
  right: number;
  top: number;
  bottom: number;
  /**
   * Takes a period, or a category for a single line; fractions lie in between.
   */
  x(position: number): number;
  y(value: number): number;
}

function drawGrid(g: Ctx, w: ChartSettings, plot: Plot, [low, high]: Range, step: number, fpx: number): void {
  const look = { align: 'right', color: 'rgba(255,255,255,0.55)', bold: false } as const;
  g.strokeStyle = 'rgba(255,255,255,0.12)';
  g.lineWidth = Math.max(1, 0.0012 * (plot.right - plot.left));
  // Multiplying a whole number by the step adds up no rounding errors, and zero always gets its
  // line because `low` is never above it. From -11 to 110 with a step of 50 there are lines at 0,
  // 50 and 100.
  for (let n = Math.ceil(low / step); n * step <= high; n++) {
    const y = plot.y(n * step);
    g.beginPath();
    g.moveTo(plot.left, y);
    g.lineTo(plot.right, y);
    g.stroke();
    G.number(g, w, fmtStep(n * step, w, step), plot.left - 0.4 * fpx, y, 0.7 * fpx, look);
  }
}

/** As many names below the plot as there is room for. */
function drawTicks(g: Ctx, w: ChartSettings, ticks: string[], plot: Plot, room: number, fpx: number): void {
  const pitch = (plot.right - plot.left) / Math.max(1, ticks.length - 1);
  // Names that need 80 px at a pitch of 30 are shown at every third place, and each may then take
  // nearly three pitches.
  const every = Math.max(1, Math.ceil(room / pitch));
  const look = { align: 'center', baseline: 'top', color: 'rgba(255,255,255,0.7)', bold: false } as const;
  for (let i = 0; i < ticks.length; i += every)
    G.name(g, w, ticks[i], plot.x(i), plot.bottom + 0.5 * fpx, 0.95 * every * pitch, 0.7 * fpx, look);
}

/** More points than that can't be told apart. */
const MOST_POINTS = 600;
/** More shaded areas than that are only a haze. */
const MOST_AREAS = 8;

interface Stroke {
  colour: string;
  thickness: number;
  /** px around it */
  glow: number;
  /** How dense the area below begins, 0 to 1. */
  area: number;
}

function drawSeries(g: Ctx, line: Series, end: number, plot: Plot, stroke: Stroke): void {
  const { colour, thickness, glow, area } = stroke;
  // 1500 values are drawn at every third point.
  const step = Math.ceil(line.values.length / MOST_POINTS);
  const path = new Path2D();
  for (let i = 0; i < end; i += step) path.lineTo(plot.x(i), plot.y(line.values[i]));
  // The head is added by itself, as it mostly lies between two points, or on one that the steps
  // leave out.
  path.lineTo(plot.x(end), plot.y(valueAt(line, end)));
  if (area > 0) {
    // A copy, so that the edges down to the zero line are filled but not stroked.
    const under = new Path2D(path);
    under.lineTo(plot.x(end), plot.y(0));
    under.lineTo(plot.x(0), plot.y(0));
    const shade = g.createLinearGradient(0, plot.top, 0, plot.y(0));
    shade.addColorStop(0, _rgba(colour, area));
    shade.addColorStop(1, _rgba(colour, 0));
    g.fillStyle = shade;
    g.fill(under);
  }
  g.strokeStyle = colour;
  g.lineWidth = thickness;
  g.lineJoin = 'round';
  g.lineCap = 'round';
  // Set only after the area is filled, so that just the line glows, and cleared after the stroke
  // for whatever is drawn next.
  if (glow > 0) G.glow(g, colour, glow);
  g.stroke(path);
  noShadow(g);
}

function drawDot(g: Ctx, x: number, y: number, colour: string, fpx: number): void {
  g.beginPath();
  g.arc(x, y, 0.32 * fpx, 0, 2 * Math.PI);
  g.fillStyle = colour;
  g.fill();
  g.strokeStyle = '#ffffff';
  g.lineWidth = 0.12 * fpx;
  g.stroke();
}

export const drawLine = (
  g: Ctx,
  w: ChartSettings,
  d: Ready,
  state: Parameters<typeof G.frame>[3],
  timing: ChartTiming,
): void => {
  const area = G.frame(g, w, d, state, 'tr');
  const film = filmOf(d, G.topN(w, d.cats.length));
  const { series, reached } = film;
  const isSingle = d.periods.length < 2;
  const ticks = isSingle ? d.cats.map(({ name }) => name) : d.periods;
  const last = ticks.length - 1;
  // A single line grows across its categories during the intro: with 12 of them and `grow` at 0.5
  // it has come to 5.5. Several lines follow the periods.
  const end = isSingle ? last * timing.grow : timing.fi;

  // Upright films are watched on small screens.
  const fpx = 0.036 * Math.min(area.h, 1.25 * area.w) * textScale(w);
  const widestTick = Math.max(...ticks.map((tick) => G.measure(g, w, tick, 0.7 * fpx, false)));
  // Long names may not claim more than this; `G.name` breaks or cuts them.
  const tickRoom = Math.min(widestTick, 5 * fpx) + 0.5 * fpx;
  const grid = valueLook(g, w, d, 4.5 * fpx, 0.7 * fpx);
  const top = area.y + 0.5 * fpx + (hasPeriod(w, d) && !titleOf(w, d) ? area.period.h : 0);
  const bottom = area.y + area.h - (isSingle ? 2.5 : 1.5) * fpx;
  const labels = isSingle ? null : headLabels(g, w, d, series, area, bottom - top, fpx);
  // Names are centred on their points, so the outermost ones need half their width beside the
  // plot.
  const beside = Math.max(tickRoom, area.w / ticks.length) / 2;
  const left = area.x + Math.max(grid.width + 0.4 * fpx, isSingle ? beside : 0);
  const right = area.x + area.w - (labels ? labels.width + fpx : beside);

  // A single line is there within the intro: its scale stands still.
  const range = isSingle ? reached[last].map((v) => 1.1 * v) : rangeAt(film, end);
  const [low, high] = range;
  const plot: Plot = {
    left,
    right,
    top,
    bottom,
    // A single point has no distance to share out and stands in the middle.
    x: (position) => left + (last > 0 ? position / last : 0.5) * (right - left),
    y: (value) => bottom - ((value - low) / (high - low)) * (bottom - top),
  };
  area.drawPeriod();
  const alpha = g.globalAlpha;
  const stepIn = ([low, high]: readonly number[]): number => S0.nice(high - low);
  // The grid alone is dimmed here, by how steady its step is around this moment; the alpha is put
  // back before the ticks are drawn.
  if (!isSingle) g.globalAlpha = alpha * steadiness(timing, (fi) => stepIn(rangeAt(film, fi)));
  drawGrid(g, grid.written, plot, [low, high], stepIn(range), fpx);
  g.globalAlpha = alpha;
  drawTicks(g, w, ticks, plot, tickRoom, fpx);

  const colours = series.map(({ k }) => S0.color(d, k, w));
  const shown = series.map((_, i) => i);
  for (const i of shown) {
    // Multiplied with the alpha found on entry, so that a fade of the whole chart still counts.
    g.globalAlpha = alpha * timing.gi(isSingle ? 0 : i);
    drawSeries(g, series[i], end, plot, {
      colour: colours[i],
      thickness: Math.max(2, 0.22 * fpx * U.clamp(w.barThick / 0.7, 0.3, 3)),
      glow: w.glow ? 0.6 * fpx : 0,
      area: w.area && series.length <= MOST_AREAS ? (isSingle ? 0.35 : 0.16) : 0,
    });
  }

  const heads = series.map((line) => plot.y(valueAt(line, end)));
  const headX = plot.x(end);
  if (!labels) {
    drawDot(g, headX, heads[0], colours[0], fpx);
    const look = { align: 'center', baseline: 'bottom' } as const;
    G.number(g, w, S0.fmt(valueAt(series[0], end), w, d), headX, heads[0] - 0.6 * fpx, 0.9 * fpx, look);
    return;
  }
  const { rank, goals } = labelPlaces(series, timing);
  // Sorted from the top down, the slots stand in the order of the places in `rank`. All labels are
  // equally high, so the heights need no sorting.
  const slots = spread(
    heads.toSorted((a, b) => a - b),
    heads.map(() => labels.height),
    top - fpx,
    bottom + fpx,
  );
  // A second pass, so that no line covers the head of another.
  for (const i of shown) {
    g.globalAlpha = alpha * timing.gi(i);
    const picture = G.imgMode(w) === 'off' ? null : G.img(w, d, series[i].k);
    if (picture) G.icon(g, w, picture, headX, heads[i], 1.5 * fpx, colours[i]);
    else drawDot(g, headX, heads[i], colours[i], fpx);
    const above = Math.floor(rank[i]);
    // A place of 1.25 lies a quarter of the way from slot 1 to slot 2; the last slot has no next
    // one and stays.
    const y = slots[above] + ((slots[above + 1] ?? slots[above]) - slots[above]) * (rank[i] - above);
    // Affects the label only: its dot is already drawn, and the next turn sets the alpha anew.
    g.globalAlpha *= clarity(i, shown, rank, goals, 0.9);
    labels.draw(i, valueAt(series[i], end), headX + (picture ? 1.1 : 0.7) * fpx, y);
  }
};
