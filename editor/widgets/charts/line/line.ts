// The line race: lines run with the periods, and names and values ride at their heads.
import { clamp } from '../../../base/values/numbers';
import type { Ctx } from '../../../preview/types';
import { _rgba, noShadow } from '../../core/parts';
import { clarity, valueLook } from '../bar';
import { longestOf, periodRoom, textScale, textSide } from '../kit/card';
import { G } from '../kit/g';
import { steadiness } from '../kit/moment';
import { S0 } from '../kit/s0';
import { spread } from '../kit/spread';
import { fmtStep } from '../kit/values';
import type { ChartSettings } from '../settings';
import type { ChartArea, ChartState, ChartTiming, Ready } from '../types';
import { filmOf, rangeAt, valueAt, type Range, type Series } from './film';
import { headLabels, labelPlaces, type HeadLabels } from './labels';

interface Layout {
  /** Size of the letters. */
  fpx: number;
  /** How the grid's numbers are written. */
  written: ChartSettings;
  /** Of the periods, or of the categories if there is a single one. */
  ticks: string[];
  tickSize: number;
  tickRoom: number;
  /** A single line has none. */
  labels: HeadLabels | null;
  left: number;
  right: number;
  top: number;
  bottom: number;
}

function layOut(g: Ctx, w: ChartSettings, d: Ready, area: ChartArea, series: Series[]): Layout {
  const isSingle = d.periods.length < 2;
  const fpx = 0.04 * textSide(area) * textScale(w);
  const ticks = isSingle ? d.cats.map(({ name }) => name) : d.periods;
  const tickSize = (isSingle ? 0.9 : 0.7) * fpx;
  const widest = G.measure(g, w, longestOf(ticks), tickSize, false);
  const tickRoom = Math.min(widest, 5 * fpx) + 0.5 * fpx;
  const { written, width } = valueLook(g, w, d, Math.min(4.5 * fpx, 0.12 * area.w), 0.7 * fpx);
  const top = area.y + 0.5 * fpx + periodRoom(w, d, area);
  const bottom = area.y + area.h - (isSingle ? 2.5 : 1.5) * fpx;
  const labels = isSingle ? null : headLabels(g, w, d, series, area, bottom - top, fpx);
  // The first and last name reach out of the plot.
  const beside = isSingle ? Math.max(tickRoom, area.w / ticks.length) / 2 : 0;
  return {
    fpx,
    written,
    ticks,
    tickSize,
    tickRoom,
    labels,
    left: area.x + Math.max(width + 0.4 * fpx, beside),
    right: area.x + area.w - (labels ? labels.width + fpx : beside),
    top,
    bottom,
  };
}

interface Plot extends Layout {
  x(position: number): number;
  y(value: number): number;
}

function plotOf(layout: Layout, [low, high]: Range): Plot {
  const { ticks, left, right, top, bottom } = layout;
  const last = ticks.length - 1;
  return {
    ...layout,
    x: (position) => left + (last > 0 ? position / last : 0.5) * (right - left),
    y: (value) => bottom - ((value - low) / (high - low)) * (bottom - top),
  };
}

const stepIn = ([low, high]: Range): number => S0.nice(high - low);

function drawGrid(g: Ctx, plot: Plot, range: Range): void {
  const { written, fpx } = plot;
  const [low, high] = range;
  const step = stepIn(range);
  const look = { align: 'right', color: 'rgba(255,255,255,0.55)', bold: false } as const;
  g.lineWidth = Math.max(1, 0.0012 * (plot.right - plot.left));
  for (let n = Math.ceil(low / step); n * step <= high; n++) {
    const y = plot.y(n * step);
    // Among losses and gains, the line between them counts.
    g.strokeStyle = n === 0 && low < 0 ? 'rgba(255,255,255,0.45)' : 'rgba(255,255,255,0.12)';
    g.beginPath();
    g.moveTo(plot.left, y);
    g.lineTo(plot.right, y);
    g.stroke();
    G.number(g, written, fmtStep(n * step, written, step), plot.left - 0.4 * fpx, y, 0.7 * fpx, look);
  }
}

/** As many names below the plot as there is room for. */
function drawTicks(g: Ctx, w: ChartSettings, plot: Plot): void {
  const { ticks, tickSize, tickRoom, fpx } = plot;
  const pitch = (plot.right - plot.left) / Math.max(1, ticks.length - 1);
  const every = Math.max(1, Math.ceil(tickRoom / pitch));
  const look = { align: 'center', baseline: 'top', color: 'rgba(255,255,255,0.7)', bold: false } as const;
  for (let i = 0; i < ticks.length; i += every)
    G.name(g, w, ticks[i], plot.x(i), plot.bottom + 0.5 * fpx, 0.95 * every * pitch, tickSize, look);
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

function areaBelow(line: Path2D, end: number, { x, y }: Plot): Path2D {
  const area = new Path2D(line);
  area.lineTo(x(end), y(0));
  area.lineTo(x(0), y(0));
  return area;
}

function drawSeries(g: Ctx, line: Series, end: number, plot: Plot, stroke: Stroke): void {
  const { colour, thickness, glow, area } = stroke;
  const step = Math.ceil(line.values.length / MOST_POINTS);
  const path = new Path2D();
  for (let i = 0; i < end; i += step) path.lineTo(plot.x(i), plot.y(line.values[i]));
  path.lineTo(plot.x(end), plot.y(valueAt(line, end)));
  if (area > 0) {
    const shade = g.createLinearGradient(0, plot.top, 0, plot.y(0));
    shade.addColorStop(0, _rgba(colour, area));
    shade.addColorStop(1, _rgba(colour, 0));
    g.fillStyle = shade;
    g.fill(areaBelow(path, end, plot));
  }
  g.strokeStyle = colour;
  g.lineWidth = thickness;
  g.lineJoin = 'round';
  g.lineCap = 'round';
  if (glow > 0) G.glow(g, colour, glow);
  g.stroke(path);
  noShadow(g);
}

/** Size of a picture at the head of a line, in sizes of the letters. */
const ICON = 1.5;

function drawDot(g: Ctx, x: number, y: number, colour: string, fpx: number): void {
  g.beginPath();
  g.arc(x, y, 0.32 * fpx, 0, 2 * Math.PI);
  g.fillStyle = colour;
  g.fill();
  g.strokeStyle = '#ffffff';
  g.lineWidth = 0.12 * fpx;
  g.stroke();
}

/** Names and values stand apart, and change their order slowly. */
function drawLabels(
  g: Ctx,
  labels: HeadLabels,
  { top, bottom, fpx }: Plot,
  series: Series[],
  heads: number[],
  x: number,
  coming: number[],
  timing: ChartTiming,
): void {
  const { rank, goals } = labelPlaces(series, timing);
  const slots = spread(
    heads.toSorted((a, b) => a - b),
    heads.map(() => labels.height),
    top - 0.3 * fpx,
    bottom + 0.4 * fpx,
  );
  const all = [...heads.keys()];
  const alpha = g.globalAlpha;
  for (const i of all) {
    const above = Math.floor(rank[i]);
    const y = slots[above] + ((slots[above + 1] ?? slots[above]) - slots[above]) * (rank[i] - above);
    g.globalAlpha = alpha * coming[i] * clarity(i, all, rank, goals, 0.9);
    labels.draw(i, valueAt(series[i], timing.fi), x, y);
  }
  g.globalAlpha = alpha;
}

export function drawLine(g: Ctx, w: ChartSettings, d: Ready, state: ChartState, timing: ChartTiming): void {
  const area = G.frame(g, w, d, state, 'tr');
  const film = filmOf(d, G.topN(w, d.cats.length));
  const { series } = film;
  const layout = layOut(g, w, d, area, series);
  const { fpx, labels } = layout;
  const last = layout.ticks.length - 1;
  const end = labels ? timing.fi : last * timing.grow;
  // A single line is there within the intro: its scale stands still.
  const range = rangeAt(film, labels ? end : last);
  const plot = plotOf(layout, range);
  area.drawPeriod();
  const alpha = g.globalAlpha;
  if (labels) g.globalAlpha = alpha * steadiness(timing, (fi) => stepIn(rangeAt(film, fi)));
  drawGrid(g, plot, range);
  g.globalAlpha = alpha;
  drawTicks(g, w, plot);

  const colours = series.map(({ k }) => S0.color(d, k, w));
  // However many there are, all come within the intro.
  const coming = series.map((_, i) => timing.gi(i * Math.min(1, 6 / series.length)));
  for (const [i, line] of series.entries()) {
    g.globalAlpha = alpha * coming[i];
    drawSeries(g, line, end, plot, {
      colour: colours[i],
      thickness: Math.max(2, 0.22 * fpx * clamp(w.barThick / 0.7, 0.3, 3)),
      glow: w.glow ? 0.6 * fpx : 0,
      area: w.area && series.length <= MOST_AREAS ? (labels ? 0.16 : 0.35) : 0,
    });
  }

  const x = plot.x(end);
  const heads = series.map((line) => plot.y(valueAt(line, end)));
  const pictures = series.map(({ k }) => (labels && G.imgMode(w) !== 'off' ? G.img(w, d, k) : null));
  for (const [i, y] of heads.entries()) {
    g.globalAlpha = alpha * coming[i];
    if (pictures[i]) G.icon(g, w, pictures[i], x, y, ICON * fpx, colours[i]);
    else drawDot(g, x, y, colours[i], fpx);
  }
  g.globalAlpha = alpha;
  if (labels) {
    const beside = pictures.some((picture) => picture) ? ICON / 2 + 0.3 : 0.7;
    drawLabels(g, labels, plot, series, heads, x + beside * fpx, coming, timing);
  } else {
    const look = { align: 'center', baseline: 'bottom' } as const;
    G.number(g, w, S0.fmt(valueAt(series[0], end), w, d), x, heads[0] - 0.6 * fpx, 0.9 * fpx, look);
  }
}
