// The column chart: columns stand in the order of their values, or in that of the data.
import { U } from '../../base/u';
import type { Ctx } from '../../preview/types';
import { drawBody } from './bar';
import { hasPeriod, textScale, titleOf } from './kit/card';
import { G } from './kit/g';
import { S0 } from './kit/s0';
import { longestValues } from './kit/values';
import type { ChartSettings } from './settings';
import type { ChartArea, ChartState, ChartTiming, Ready } from './types';

const MOST_COLUMNS = 40;

function drawGrid(g: Ctx, { x, w: width }: ChartArea, baseY: number, height: number, most: number): void {
  const step = S0.nice(most);
  g.strokeStyle = 'rgba(255,255,255,0.12)';
  g.lineWidth = Math.max(1, 0.0012 * width);
  for (let v = 0; v <= 1.001 * most; v += step) {
    const y = baseY - (v / most) * height;
    g.beginPath();
    g.moveTo(x, y);
    g.lineTo(x + width, y);
    g.stroke();
  }
}

export function drawColumns(
  g: Ctx,
  w: ChartSettings,
  d: Ready,
  state: ChartState,
  timing: ChartTiming,
): void {
  const area = G.frame(g, w, d, state, 'tr');
  const places = w.sort ? G.topN(w, d.cats.length) : Math.min(MOST_COLUMNS, d.cats.length);
  const placeOf = (k: number): number => (w.sort ? state.rank[k] : k);
  const shown = d.cats.flatMap((_, k) => (placeOf(k) < places ? k : []));
  const most = Math.max(1e-9, ...shown.map((k) => state.vals[k]));

  const slot = area.w / places;
  const bw = slot * U.clamp(w.barThick, 0.2, 1);
  const fpx = Math.min(0.32 * slot, 0.05 * area.h) * textScale(w);
  const values = longestValues(w, d).map((value) => G.measureNumber(g, w, value, 0.9 * fpx, false));
  const vpx = 0.9 * fpx * Math.min(1, (0.95 * slot) / Math.max(...values));
  const hasIcons = G.imgMode(w) === 'icon' && Object.keys(w.images).length > 0;
  const icon = Math.min(0.9 * bw, 0.8 * slot);
  const iconRoom = icon + 0.2 * fpx;
  // Without a title its row is part of the plot.
  const periodRoom = hasPeriod(w, d) && !titleOf(w, d) ? 0.15 * Math.min(area.w, area.h) : 0;
  const baseY = area.y + area.h - 1.8 * fpx;
  const full = baseY - (area.y + 1.6 * fpx + (hasIcons ? iconRoom : 0) + periodRoom);
  area.drawPeriod();
  if (w.grid) drawGrid(g, area, baseY, full, most);

  const alpha = g.globalAlpha;
  for (const k of shown) {
    const place = placeOf(k);
    const x = area.x + place * slot + (slot - bw) / 2;
    const middle = x + bw / 2;
    const grown = timing.gi(Math.round(place));
    const height = Math.max(0, (state.vals[k] / most) * full * grown);
    const colour = S0.color(d, k, w);
    const picture = G.img(w, d, k);
    g.globalAlpha = alpha * Math.min(1, places - place);
    const radius = bw * U.clamp(w.round, 0, 0.5);
    const box = { x, y: baseY - height, width: bw, height, radius, isVertical: true };
    drawBody(g, w, { ...box, colour, shades: [-0.2, 0.2], glow: 0.5 * bw }, picture);

    let valueY = baseY - height - 0.25 * fpx;
    if (picture && hasIcons) {
      G.icon(g, w, picture, middle, baseY - height - 0.2 * fpx - icon / 2, icon, G.light(colour, 0.3));
      valueY -= iconRoom;
    }
    const value = S0.fmt(state.vals[k] * grown, w, d);
    G.number(g, w, value, middle, valueY, vpx, { align: 'center', baseline: 'bottom', bold: false });
    const look = { align: 'center', baseline: 'top' } as const;
    G.name(g, w, d.cats[k].name, middle, baseY + 0.25 * fpx, 0.95 * slot, fpx, look);
  }
  g.globalAlpha = alpha;
}
