// The column chart: columns stand in the order of their values, or in that of the data.
import { clamp } from '../../base/values/numbers';
import type { Ctx } from '../../preview/types';
import { clarity, drawBody, gridClarity, radiusOf, rowOf, valueLook } from './bar';
import { periodRoom, textScale } from './kit/card';
import { G } from './kit/g';
import { S0 } from './kit/s0';
import type { ChartSettings } from './settings';
import type { ChartArea, ChartState, ChartTiming, Ready } from './types';

/**
 * Paints columns side by side, with values above and names below. `drawColumns` gets the places
 * from `rowOf`, sizes the texts by the slot, and leaves the remaining height to the columns. The
 * grid is painted first and shares their base line, height and `most`, so its lines agree with
 * their tops. The caller's alpha is a factor throughout and is put back at the end.
 */
const MOST_COLUMNS = 40;

/** Share of the area's width that a single column may fill. */
const WIDEST = 0.22;

function drawGrid(g: Ctx, { x, w: width }: ChartArea, baseY: number, height: number, most: number): void {
  const step = S0.nice(most);
  g.strokeStyle = 'rgba(255,255,255,0.12)';
  g.lineWidth = Math.max(1, 0.0012 * width);
  // The extra thousandth keeps the line at `most` itself when the added steps overshoot it by a
  // rounding error.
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
  const { places, rank, goals, shown, among, most } = rowOf(w, d, state, timing.fi, MOST_COLUMNS);

  const slot = area.w / places;
  // With 2 places a slot is half the area, but the column gets at most 0.22 of it.
  const bw = Math.min(slot, WIDEST * area.w) * clamp(w.barThick, 0.2, 1);
  const radius = radiusOf(w, bw, area);
  const fpx = Math.min(0.32 * slot, 0.05 * area.h) * textScale(w);
  const textWidth = 0.95 * slot;
  const names = among.map((k) => d.cats[k].name);
  const npx = G.sizeOfNames(g, w, names, textWidth, fpx);
  const { written, vpx, width } = valueLook(g, w, d, 0.9 * slot, 0.9 * fpx);
  const widest = Math.max(width, ...names.map((name) => G.measure(g, w, name, npx)));

  const hasIcons = G.imgMode(w) === 'icon' && Object.keys(w.images).length > 0;
  const icon = Math.min(0.9 * bw, 0.8 * slot);
  const iconRoom = icon + 0.2 * fpx;
  const baseY = area.y + area.h - 1.8 * fpx;
  // Height of a column of value `most`, after values, icons and period have taken their room above
  // it.
  const full = baseY - (area.y + 1.6 * fpx + (hasIcons ? iconRoom : 0) + periodRoom(w, d, area));
  area.drawPeriod();
  const alpha = g.globalAlpha;
  if (w.grid) {
    g.globalAlpha = alpha * gridClarity(d, timing, among, S0.nice);
    drawGrid(g, area, baseY, full, most);
  }

  function drawColumn(k: number): void {
    // Ranks are fractions while columns pass: at a slot of 100 and a `bw` of 60, rank 1.5 starts
    // 170 px into the area.
    const x = area.x + rank[k] * slot + (slot - bw) / 2;
    const middle = x + bw / 2;
    const grown = timing.gi(Math.round(rank[k]));
    const height = Math.max(0, (state.vals[k] / most) * full * grown);
    const top = baseY - height;
    const colour = S0.color(d, k, w);
    const picture = G.img(w, d, k);
    const box = { x, y: top, width: bw, height, radius, isVertical: true };
    drawBody(g, w, { ...box, colour, shades: [-0.2, 0.2], glow: 0.5 * bw }, picture);

    const hasIcon = picture !== null && hasIcons;
    if (hasIcon) G.icon(g, w, picture, middle, top - iconRoom + icon / 2, icon, G.light(colour, 0.3));
    // From here on only value and name fade; the body and the icon are painted already.
    g.globalAlpha *= clarity(k, shown, rank, goals, widest / slot);
    const valueY = top - 0.25 * fpx - (hasIcon ? iconRoom : 0);
    const value = S0.fmt(state.vals[k] * grown, written, d);
    G.number(g, w, value, middle, valueY, vpx, { align: 'center', baseline: 'bottom', bold: false });
    const look = { align: 'center', baseline: 'top' } as const;
    G.name(g, w, d.cats[k].name, middle, baseY + 0.25 * fpx, textWidth, npx, look);
  }

  // A column that rises passes over the others.
  for (const k of shown.sort((a, b) => goals[b] - goals[a])) {
    // Set afresh for each column, because `drawColumn` lowers it for its texts. With 5 places,
    // rank 4.7 leaves 0.3.
    g.globalAlpha = alpha * Math.min(1, places - rank[k]);
    drawColumn(k);
  }
  g.globalAlpha = alpha;
}
