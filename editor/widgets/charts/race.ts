// The bar chart race: bars run to the right, and slide to their new places from period to period.
import { clamp } from '../../base/values/numbers';
import type { Ctx } from '../../preview/types';
import { clarity, drawBody, gridClarity, radiusOf } from './bar';
import { textScale } from './kit/card';
import { G } from './kit/g';
import { everAmong, largestAt, longestIn, placesIn } from './kit/moment';
import { S0 } from './kit/s0';
import { legible } from './kit/text';
import { fmtStep, longestValues } from './kit/values';
import type { ChartSettings } from './settings';
import type { ChartArea, ChartState, ChartTiming, Ready } from './types';

interface Layout {
  /** Where the bars start, and how long the largest is. */
  bx: number;
  bw: number;
  top: number;
  bottom: number;
  /** The room of a bar, and its thickness. */
  slot: number;
  bh: number;
  /** Sizes of all texts, and of names and values where these are long. */
  fpx: number;
  npx: number;
  vpx: number;
  nameWidth: number;
  /** Of the longest name that may stand behind a short bar. */
  beside: number;
  valueWidth: number;
  /** Of the grid, as many as its numbers leave room for. */
  steps: number;
}

/** Shares of the area's width that names and values may take. */
const NAMES = 0.28;
const VALUES = 0.35;

/** Thicker bars would dwarf their names; in sizes of the letters. */
const THICKEST = 5.5;

/** Size of the grid's numbers against that of all texts. */
const GRID_TEXT = 0.62;

/** The same for the whole film: nothing moves aside for a longer name or number. */
function layOut(g: Ctx, w: ChartSettings, d: Ready, area: ChartArea, places: number): Layout {
  const room = area.h / places;
  const least = Math.min(0.72 * room, legible(w));
  // Upright films are watched on small screens.
  const large = 0.04 * clamp(area.h, area.w, 1.25 * area.w);
  const fpx = Math.min(Math.min(Math.max(0.42 * room, least), large) * textScale(w), 0.9 * room);
  // The grid's numbers stand above the bars.
  const top = area.y + (w.grid ? 0.8 * fpx : 0);
  const bottom = area.y + area.h;
  const slot = (bottom - top) / places;
  const names = everAmong(d, places).map((k) => d.cats[k].name);
  const longest = Math.max(...names.map((name) => G.measure(g, w, name, fpx)));
  const nameWidth = w.labelPos === 'inside' ? 0 : Math.min(NAMES * area.w, longest + 0.6 * fpx);
  const values = longestValues(w, d).map((value) => G.measureNumber(g, w, value, 0.92 * fpx, false));
  const widest = Math.max(...values);
  const valueWidth = Math.min(VALUES * area.w, widest) + 0.35 * fpx;
  const bw = area.w - nameWidth - valueWidth;
  return {
    bx: area.x + nameWidth,
    bw,
    top,
    bottom,
    slot,
    bh: Math.min(slot, THICKEST * fpx) * clamp(w.barThick, 0.2, 1),
    fpx,
    vpx: 0.92 * fpx * Math.min(1, (VALUES * area.w) / widest),
    npx: G.sizeOfNames(g, w, names, nameWidth - 0.35 * fpx, fpx),
    nameWidth,
    beside: w.labelPos === 'inside' ? longest + fpx : 0,
    valueWidth,
    steps: clamp(Math.floor(bw / (GRID_TEXT * (widest / 0.92 + fpx))), 1, 4),
  };
}

/** Whether a bar or its value ever reaches the period's label, which stands beside the lower ones. */
function reachesPeriod(d: Ready, { x, w, period }: ChartArea, layout: Layout, places: number): boolean {
  const { bx, bw, bottom, slot, valueWidth, beside } = layout;
  const free = (x + w - period.w - bx - valueWidth) / bw;
  return longestIn(d, places).some(
    (share, place) =>
      share + (share * bw < beside ? beside / bw : 0) > free &&
      layout.top + (place + 1) * slot > bottom - period.h,
  );
}

/** In a row of its own the label is smaller. */
const IN_ROW = 0.55;

function drawGrid(
  g: Ctx,
  w: ChartSettings,
  area: ChartArea,
  { bx, bw, top, bottom, fpx }: Layout,
  most: number,
  step: number,
): void {
  const look = { align: 'center', baseline: 'bottom', color: 'rgba(255,255,255,0.55)', bold: false } as const;
  g.strokeStyle = 'rgba(255,255,255,0.12)';
  g.lineWidth = Math.max(1, 0.0012 * area.w);
  for (let v = step; v <= 1.001 * most; v += step) {
    const x = bx + (v / most) * bw;
    g.beginPath();
    g.moveTo(x, top);
    g.lineTo(x, bottom);
    g.stroke();
    G.number(g, w, fmtStep(v, w, step), x, top - 0.1 * fpx, GRID_TEXT * fpx, look);
  }
}

export function drawRace(g: Ctx, w: ChartSettings, d: Ready, state: ChartState, timing: ChartTiming): void {
  const area = G.frame(g, w, d, state);
  const places = G.topN(w, d.cats.length);
  const shown = state.rank.flatMap((place, k) => (place < places ? k : []));
  const among = everAmong(d, places);
  const most = largestAt(d, timing.fi, among);
  let layout = layOut(g, w, d, area, places);
  const isCrowded = area.period.h > 0 && reachesPeriod(d, area, layout, places);
  if (isCrowded) layout = layOut(g, w, d, { ...area, h: area.h - IN_ROW * area.period.h }, places);
  const { bx, bw, top, slot, bh, fpx, npx, vpx, nameWidth } = layout;
  const radius = radiusOf(w, bh, area);
  const goals = placesIn(d, state.j);
  area.drawPeriod(isCrowded ? IN_ROW : 1);
  const alpha = g.globalAlpha;
  if (w.grid) {
    const stepOf = (most: number): number => S0.nice(most, layout.steps);
    g.globalAlpha = alpha * gridClarity(d, timing, among, stepOf);
    drawGrid(g, w, area, layout, most, stepOf(most));
  }

  function drawBar(k: number): void {
    const place = state.rank[k];
    const y = top + place * slot + (slot - bh) / 2;
    const middle = y + bh / 2;
    const grown = timing.gi(Math.round(place));
    const width = Math.max(0, (state.vals[k] / most) * bw * grown);
    const colour = S0.color(d, k, w);
    const picture = G.img(w, d, k);
    const box = { x: bx, y, width, height: bh, radius, isVertical: false };
    const isFilled = drawBody(g, w, { ...box, colour, shades: [-0.15, 0.18], glow: 0.6 * bh }, picture);
    G.rr(g, bx, y, Math.max(0.01, width), 0.42 * bh, 0.6 * radius);
    g.fillStyle = 'rgba(255,255,255,0.25)';
    g.fill();

    const icon = picture && G.imgMode(w) === 'icon' ? 0.92 * bh : 0;
    const end = bx + Math.max(width, icon);
    G.icon(g, w, picture, end - icon / 2 - 0.04 * bh, middle, icon, G.light(colour, 0.3));
    g.globalAlpha *= clarity(k, shown, state.rank, goals, (1.7 * fpx) / slot);
    const { name } = d.cats[k];
    let valueX = end + 0.35 * fpx;
    if (w.labelPos === 'inside') {
      const free = width - icon - fpx - G.measure(g, w, name, fpx);
      // It goes before it changes its place, and comes again.
      g.globalAlpha *= Math.min(1, Math.abs(free) / (0.3 * fpx));
      if (free > 0) G.text(g, w, name, bx + 0.5 * fpx, middle, fpx, { outline: isFilled });
      else {
        const beside = G.cut(g, w, name, bx + bw - valueX, fpx);
        G.text(g, w, beside, valueX, middle, fpx);
        valueX += G.measure(g, w, beside, fpx) + 0.5 * fpx;
      }
    } else G.name(g, w, name, bx - 0.35 * fpx, middle, nameWidth - 0.35 * fpx, npx, { align: 'right' });
    G.number(g, w, S0.fmt(state.vals[k] * grown, w, d), valueX, middle, vpx, { bold: false });
  }

  g.save();
  // A bar that slides out vanishes behind the card's edge.
  g.beginPath();
  g.rect(area.x0, area.y0, area.CW, area.CH);
  g.clip();
  // A bar that rises passes over the others.
  for (const k of shown.sort((a, b) => goals[b] - goals[a])) {
    g.globalAlpha = alpha * Math.min(1, places - state.rank[k]);
    drawBar(k);
  }
  g.restore();
}
