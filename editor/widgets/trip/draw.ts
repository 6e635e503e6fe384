// Draws the figures of a trip in a panel, with its speed as a chart.
import { I18N } from '../../i18n/i18n';
import { disc } from '../../preview/particles/scene';
import type { Ctx } from '../../preview/types';
import { drawCard } from '../core/card';
import { baseSize, _mix, _plainW, _rgba, _rr, _textW, _txt, fitSize, glow } from '../core/parts';
import type { PaintOptions, WidgetText } from '../core/types';
import { values, type Figures } from './figures';
import { shown, type Trip, type Units } from './settings';

/**
 * Measures the whole panel in multiples of the text size S. Widths come from the widest expected
 * texts, such as "888 km/h", not from the current figures, so the panel keeps its size while they
 * count up.
 */
export function layout(t: WidgetText, w: Trip, units: Units) {
  const S = baseSize(t);
  const [label, pad, titleSize] = [0.4 * S, 0.45 * S, 0.5 * S];
  const stats = shown(w);
  const speed = `888 ${units.speed}`;
  const widest = {
    dist: `888${w.decSep}8 ${units.dist}`,
    max: speed,
    avg: speed,
    now: speed,
    time: '8:88:88',
  };
  // Measured in capitals because drawTrip writes the names that way.
  const labels = stats.map((stat) => _plainW(t, I18N.t(`widget.trip.${stat}`).toUpperCase(), label));
  const figures = stats.map((stat) => _textW(t, widest[stat], S));
  const isRow = w.layout === 'row';
  // In a row all tiles share one width, that of the widest name or figure plus 0.5 S, and at least
  // 2.4 S.
  const tile = Math.max(2.4 * S, ...stats.map((_, i) => Math.max(labels[i], figures[i]) + 0.5 * S));
  const row = 1.22 * S;
  // The zeros matter when no figure is shown: Math.max of an empty list is -Infinity.
  const columns = Math.max(0, ...labels) + 0.7 * S + Math.max(0, ...figures);
  // Without figures nothing sets a width, so the title and the chart get a fixed 7 S.
  const width = stats.length === 0 ? 7 * S : 2 * pad + (isRow ? stats.length * tile : columns);
  const titleHeight = w.title ? 1.5 * titleSize : 0;
  const statsHeight = isRow ? (stats.length > 0 ? 1.05 * S + 1.5 * label : 0) : stats.length * row;
  const chart = w.showChart ? 1.9 * S : 0;
  // Space is needed just between figures and chart; with either one absent it would be an empty
  // strip.
  const gap = chart && stats.length > 0 ? 0.7 * pad : 0;
  const height = 2 * pad + titleHeight + statsHeight + chart + gap;
  return {
    S,
    label,
    pad,
    titleSize,
    titleHeight,
    stats,
    isRow,
    tile,
    row,
    statsHeight,
    chart,
    gap,
    w: width,
    h: height,
  };
}

interface Area {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** A line needs no more. */
const POINTS = 500;

function drawChart(g: Ctx, { x, y, w: width, h }: Area, w: Trip, { table, at, now }: Figures): void {
  _rr(g, x, y, width, h, Math.min(10, 0.12 * h));
  g.fillStyle = _rgba('#ffffff', 0.06);
  g.fill();
  g.fillStyle = _rgba('#ffffff', 0.1);
  for (const k of [1, 2, 3]) g.fillRect(x, Math.round(y + (h * k) / 4), width, 1);
  // Without a speedometer the chart still shows its background and grid.
  if (!table) return;

  const { n, val } = table;
  // Leaves 8% of air above the fastest value: 100 gives a scale up to 108. The floor of 10 keeps
  // slow trips low in the chart and prevents a division by 0 when the speed stays 0.
  const top = Math.max(10, 1.08 * table.top);
  // Thins out long tables: 12001 steps give a stride of 24 and about 500 points. Rounding down
  // means that 999 steps still draw 999 points.
  const stride = Math.max(1, Math.floor(n / POINTS));
  const xOf = (i: number): number => x + (i / (n - 1)) * width;
  const yOf = (v: number): number => y + h - 3 - (h - 6) * Math.min(1, Math.max(0, v / top));

  // Collects the line up to a step that may be fractional. Steps without a reading are left out,
  // so the line runs straight across a gap.
  const pointsTo = (end: number): [number, number][] => {
    const points: [number, number][] = [];
    for (let i = 0; i <= end; i += stride) if (!Number.isNaN(val[i])) points.push([xOf(i), yOf(val[i])]);
    const last = val[Math.floor(end)];
    // The stride can stop short of the end, so the end gets a point of its own unless the last one
    // is within half a pixel.
    const isFar = points.length === 0 || xOf(end) - points.at(-1)![0] > 0.5;
    if (!Number.isNaN(last) && isFar) points.push([xOf(end), yOf(last)]);
    return points;
  };
  const draw = (points: [number, number][], isFilled: boolean): void => {
    if (points.length < 2) return;
    const path = (): void => {
      g.beginPath();
      // On an empty path the first lineTo acts as a moveTo.
      for (const point of points) g.lineTo(...point);
    };
    if (isFilled) {
      // The path is built twice: here it goes on down to the bottom edge for the fill, and those
      // sides must not be part of the stroke below.
      path();
      g.lineTo(points.at(-1)![0], y + h);
      g.lineTo(points[0][0], y + h);
      const fill = g.createLinearGradient(0, y, 0, y + h);
      fill.addColorStop(0, _rgba(w.accent, 0.55));
      fill.addColorStop(1, _rgba(w.accent, 0));
      g.fillStyle = fill;
      g.fill();
    }
    g.save();
    Object.assign(g, {
      strokeStyle: w.accent,
      lineWidth: Math.max(1.5, 0.035 * h),
      lineJoin: 'round',
      lineCap: 'round',
    });
    if (w.glow) glow(g, w.accent, 0.12 * h);
    path();
    g.stroke();
    g.restore();
  };
  if (w.chartMode === 'all') {
    g.save();
    g.globalAlpha *= 0.3;
    // The whole trip lies faintly underneath; the part so far is then drawn over it at full
    // strength.
    draw(pointsTo(n - 1), false);
    g.restore();
  }
  const line = pointsTo(at);
  draw(line, true);
  const speed = val[Math.floor(at)];
  // With no reading at this step there is no height at which to put the dot.
  if (Number.isNaN(speed) || line.length === 0) return;
  g.save();
  g.fillStyle = '#ffffff';
  glow(g, w.accent, 0.2 * h);
  disc(g, xOf(at), yOf(now ?? speed), Math.max(3, 0.07 * h));
  g.restore();
}

export function drawTrip(g: Ctx, t: WidgetText, w: Trip, figures: Figures, options: PaintOptions): void {
  const at = layout(t, w, figures.units);
  const { S, label, pad, stats } = at;
  const [x, right] = [-at.w / 2, at.w / 2];
  // The panel is centred on the origin; y moves down section by section, by the same heights that
  // layout added up.
  let y = -at.h / 2;
  drawCard(g, t, w, [at.w, at.h], 0.35 * S, options);
  if (w.panel) {
    g.fillStyle = w.accent;
    _rr(g, x, y + 0.35 * S, Math.max(2, 0.07 * S), at.h - 0.7 * S, 0.04 * S);
    g.fill();
  }
  const plain = { gradient: '', gradMid: '', extrude: 0, light: undefined };
  const small = { ...plain, color: _mix(t.color, w.panelColor, 0.35), uppercase: true, bold: true };
  const digits = { _tabular: true };
  y += pad;
  if (w.title) {
    const look = { ...plain, color: w.accent, uppercase: true };
    const size = fitSize(t, w.title.toUpperCase(), at.titleSize, at.w - 2 * pad);
    _txt(g, t, w.title, x + pad, y + 0.6 * at.titleSize, size, 'left', options, look);
  }
  y += at.titleHeight;

  const texts = values(figures, w);
  for (const [i, stat] of stats.entries()) {
    const name = I18N.t(`widget.trip.${stat}`);
    if (at.isRow) {
      const cx = x + pad + at.tile * (i + 0.5);
      _txt(g, t, texts[stat], cx, y + 0.5 * S, S, 'center', options, digits);
      _txt(g, t, name, cx, y + 1.05 * S + 0.55 * label, label, 'center', options, small);
      g.fillStyle = _rgba('#ffffff', 0.12);
      // A divider stands on the left edge of each tile but the first, and needs the panel behind
      // it.
      if (i > 0 && w.panel) g.fillRect(cx - at.tile / 2 - 0.5, y + 0.1 * S, 1, at.statsHeight - 0.2 * S);
    } else {
      const cy = y + at.row * (i + 0.5);
      _txt(g, t, name, x + pad, cy + 0.06 * S, label, 'left', options, small);
      _txt(g, t, texts[stat], right - pad, cy, S, 'right', options, digits);
    }
  }
  y += at.statsHeight + at.gap;
  if (w.showChart) drawChart(g, { x: x + pad, y, w: at.w - 2 * pad, h: at.chart }, w, figures);
}
