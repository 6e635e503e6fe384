// The bar chart race: bars run to the right, and slide to their new places from period to period.
import { U } from '../../base/u';
import type { Ctx } from '../../preview/types';
import { drawBody } from './bar';
import { textScale } from './kit/card';
import { G } from './kit/g';
import { everAmong } from './kit/moment';
import { S0 } from './kit/s0';
import { longestValues } from './kit/values';
import type { ChartSettings } from './settings';
import type { ChartArea, ChartState, ChartTiming, Ready } from './types';

interface Layout {
  /** Where the bars start, and how long the largest is. */
  bx: number;
  bw: number;
  top: number;
  /** The room of a bar, and its thickness. */
  slot: number;
  bh: number;
  /** Sizes of names and values. */
  fpx: number;
  vpx: number;
  nameWidth: number;
}

/** Shares of the area's width that names and values may take. */
const NAMES = 0.28;
const VALUES = 0.35;

/** The same for the whole film: nothing moves aside for a longer name or number. */
function layOut(g: Ctx, w: ChartSettings, d: Ready, area: ChartArea, places: number): Layout {
  const fpx = Math.min((0.42 * area.h) / places, 0.04 * area.w) * textScale(w);
  // The grid's numbers stand above the bars.
  const top = area.y + (w.grid ? 0.8 * fpx : 0);
  const slot = (area.y + area.h - top) / places;
  const names = everAmong(d, places).map((k) => G.measure(g, w, d.cats[k].name, fpx));
  const nameWidth = w.labelPos === 'inside' ? 0 : Math.min(NAMES * area.w, Math.max(...names) + 0.6 * fpx);
  const values = longestValues(w, d).map((value) => G.measureNumber(g, w, value, 0.92 * fpx, false));
  const widest = Math.max(...values);
  const valueWidth = Math.min(VALUES * area.w, widest);
  return {
    bx: area.x + nameWidth,
    bw: area.w - nameWidth - valueWidth - 0.35 * fpx,
    top,
    slot,
    bh: slot * U.clamp(w.barThick, 0.2, 1),
    fpx,
    vpx: (0.92 * fpx * valueWidth) / widest,
    nameWidth,
  };
}

function drawGrid(g: Ctx, w: ChartSettings, d: Ready, area: ChartArea, layout: Layout, most: number): void {
  const { bx, bw, top, fpx } = layout;
  const step = S0.nice(most);
  const look = { align: 'center', baseline: 'bottom', color: 'rgba(255,255,255,0.55)', bold: false } as const;
  g.strokeStyle = 'rgba(255,255,255,0.12)';
  g.lineWidth = Math.max(1, 0.0012 * area.w);
  for (let v = step; v <= 1.001 * most; v += step) {
    const x = bx + (v / most) * bw;
    g.beginPath();
    g.moveTo(x, top);
    g.lineTo(x, area.y + area.h);
    g.stroke();
    const label = S0.fmt(v, { ...w, decimals: step < 1 ? '1' : '0' }, d);
    G.number(g, w, label, x, top - 0.1 * fpx, 0.62 * fpx, look);
  }
}

export function drawRace(g: Ctx, w: ChartSettings, d: Ready, state: ChartState, timing: ChartTiming): void {
  const area = G.frame(g, w, d, state);
  const places = G.topN(w, d.cats.length);
  const shown = state.rank.flatMap((place, k) => (place < places ? k : []));
  const most = Math.max(1e-9, ...shown.map((k) => state.vals[k]));
  const layout = layOut(g, w, d, area, places);
  const { bx, bw, top, slot, bh, fpx, vpx, nameWidth } = layout;
  const radius = bh * U.clamp(w.round, 0, 0.5);
  area.drawPeriod();
  if (w.grid) drawGrid(g, w, d, area, layout, most);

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
    const { name } = d.cats[k];
    if (w.labelPos !== 'inside') {
      G.name(g, w, name, bx - 0.35 * fpx, middle, nameWidth - 0.35 * fpx, fpx, { align: 'right' });
    } else if (width - icon > G.measure(g, w, name, fpx) + fpx) {
      G.text(g, w, name, bx + 0.5 * fpx, middle, fpx, { outline: isFilled });
    }
    G.number(g, w, S0.fmt(state.vals[k] * grown, w, d), end + 0.35 * fpx, middle, vpx, { bold: false });
  }

  g.save();
  // A bar that slides out vanishes behind the card's edge.
  g.beginPath();
  g.rect(area.x0, area.y0, area.CW, area.CH);
  g.clip();
  const alpha = g.globalAlpha;
  // Of two that cross, the upper one lies over the other.
  for (const k of shown.sort((a, b) => state.rank[b] - state.rank[a])) {
    g.globalAlpha = alpha * Math.min(1, places - state.rank[k]);
    drawBar(k);
  }
  g.restore();
}
