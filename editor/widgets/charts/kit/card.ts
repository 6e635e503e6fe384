// The card behind a chart, with its title and the label of the period.
import { rgba } from '../../../base/values/colours';
import { clamp } from '../../../base/values/numbers';
import type { Ctx } from '../../../preview/types';
import { _rr } from '../../core/parts';
import type { ChartSettings } from '../settings';
import type { ChartArea, ChartState, PeriodPlace, Ready } from '../types';
import { measureNumber, name, number, sizeOfNames, type TextLook } from './text';

/** px */
export const dims = ({ cw, ch }: ChartSettings): { w: number; h: number } => ({
  w: clamp(cw || 1280, 200, 4000),
  h: clamp(ch || 720, 150, 4000),
});

export const textScale = (w: ChartSettings): number => clamp(w.textScale, 0.4, 2.5);

export const titleOf = (w: ChartSettings, d: Ready): string =>
  w.showTitle ? w.title.trim() || d.title.trim() : '';

export const hasPeriod = (w: ChartSettings, d: Ready): boolean => w.showPeriod && d.periods.length > 1;

/** Without a title its row is part of the plot, and so has to leave room for a period in its corner. */
export const periodRoom = (w: ChartSettings, d: Ready, { period }: ChartArea): number =>
  titleOf(w, d) ? 0 : period.h;

/** What texts are sized by: upright films are watched on small screens. */
export const textSide = ({ w, h }: ChartArea): number => Math.min(h, 1.25 * w);

/** Of the area's smaller side. */
const PERIOD_SIZE = { tr: 0.15, bl: 0.2, br: 0.2 };

/** Share of the area's width that the label of a period may take. */
const PERIOD_WIDTH = { tr: 0.35, bl: 0.9, br: 0.9 };

export const longestOf = (names: string[]): string =>
  names.reduce((longest, name) => (name.length > longest.length ? name : longest));

/** Draws the card and its title, and answers what is left for the plot; `where` tells the place of the period. */
export function frame(
  g: Ctx,
  w: ChartSettings,
  d: Ready,
  { label }: ChartState,
  where: PeriodPlace = 'br',
): ChartArea {
  const { w: CW, h: CH } = dims(w);
  const [x0, y0] = [-CW / 2, -CH / 2];
  const side = Math.min(CW, CH);
  if (w.card) {
    _rr(g, x0, y0, CW, CH, 0.035 * side);
    g.fillStyle = rgba(w.cardColor, w.cardAlpha);
    g.fill();
  }
  const pad = 0.05 * side;
  const tpx = 0.065 * side * textScale(w);
  const title = titleOf(w, d);
  const [x, top, width] = [x0 + pad, y0 + pad, CW - 2 * pad];
  const y = title ? top + 1.35 * tpx : top;
  const height = y0 + CH - pad - y;
  const titleRow = top + 0.55 * tpx;

  const asked = Math.min(width, height) * PERIOD_SIZE[where] * clamp(w.periodScale, 0.3, 2.5);
  const widest = hasPeriod(w, d) ? measureNumber(g, w, longestOf(d.periods), asked) : 0;
  const share = Math.min(1, (PERIOD_WIDTH[where] * width) / Math.max(1, widest));
  const px = asked * share;

  if (title) {
    const room = where === 'tr' && widest > 0 ? width - widest * share - tpx : width;
    name(g, w, title, x, titleRow, room, sizeOfNames(g, w, [title], room, tpx));
  }

  function drawPeriod(scale = 1): void {
    if (!hasPeriod(w, d)) return;
    const size = px * scale;
    const look: TextLook = { align: where === 'bl' ? 'left' : 'right', color: w.periodColor };
    const at = where === 'bl' ? x : x + width;
    g.save();
    g.globalAlpha *= clamp(w.periodAlpha, 0, 1);
    if (where === 'tr') number(g, w, label, at, title ? titleRow : y + 0.5 * size, size, look);
    else number(g, w, label, at, y + height - 0.1 * size, size, { ...look, baseline: 'alphabetic' });
    g.restore();
  }
  const period = widest > 0 ? { w: widest * share, h: px } : { w: 0, h: 0 };
  return { x, y, w: width, h: height, CW, CH, x0, y0, pad, tpx, period, drawPeriod };
}
