// The donut: a ring of shares, which sweeps open and then follows the data.
import { clamp } from '../../../base/values/numbers';
import { I18N } from '../../../i18n/i18n';
import type { Ctx } from '../../../preview/types';
import { paced } from '../../core/times';
import { hasPeriod, longestOf, textScale, textSide } from '../kit/card';
import { G } from '../kit/g';
import { leading, steadiness } from '../kit/moment';
import { S0 } from '../kit/s0';
import { fmtShare, longestValues } from '../kit/values';
import type { ChartSettings } from '../settings';
import type { ChartArea, ChartState, ChartTiming, Ready } from '../types';
import { drawBeside, drawList, isRight, type Slice } from './labels';
import { drawSlice, middleOf, ringAt, slicesOf, type Circle } from './ring';

const OTHERS = '#7f8c8d';

/** Slices with a smaller share have no label beside them; it comes until they are so much larger. */
const LEAST = 0.03;
const COMING = 0.01;

/** They keep their order for the whole film: none ever changes its place in the ring. */
function slicesAt(w: ChartSettings, d: Ready, timing: ChartTiming): { slices: Slice[]; total: number } {
  // leading and slicesOf must share this count, or names and colours would belong to other slices'
  // values.
  const count = G.topN(w, d.cats.length);
  const shown = leading(d, count);
  const worth = slicesOf(d, count);
  const { values, total, ends } = ringAt(worth, timing.fi);
  const isRunning = d.periods.length > 1;
  const slices = values.map((value, i): Slice => {
    // Undefined just for the slice of all others, which slicesOf puts after the shown ones; the
    // fields below test for it.
    const k = shown.at(i);
    const share = value / total;
    // 0 at a share of 0.03, a half at 0.035, and 1 from 0.04 on.
    const seen = clamp((share - LEAST) / COMING, 0, 1);
    // Asks for the side at other moments too, so that steadiness can fade a label before it
    // changes sides.
    const sideAt = (fi: number): boolean => isRight(middleOf(ringAt(worth, fi).ends[i]));
    return {
      name: k === undefined ? I18N.t('chart.others') : d.cats[k].name,
      value: w.donutValue === 'value' ? S0.fmt(value, w, d) : fmtShare(share, isRunning),
      colour: k === undefined ? OTHERS : S0.color(d, k, w),
      picture: k === undefined || G.imgMode(w) === 'off' ? null : G.img(w, d, k),
      middle: middleOf(ends[i]),
      share,
      clarity: seen && seen * steadiness(timing, sideAt),
    };
  });
  return { slices, total };
}

function circleIn(w: ChartSettings, area: ChartArea, isUpright: boolean): Circle {
  // Upright, the width mostly decides and the height leaves room for the list: 600 by 1000 gives
  // min(252, 300) = 252.
  const outer = isUpright ? Math.min(0.42 * area.w, 0.3 * area.h) : Math.min(0.32 * area.w, 0.42 * area.h);
  return {
    x: area.x + area.w / 2,
    y: area.y + (isUpright ? 1.1 * outer : area.h / 2),
    outer,
    inner: outer * clamp(w.hole, 0, 0.9),
  };
}

/** Of the ring's radius, between two slices. */
const GAP = 0.014;

function drawRing(g: Ctx, w: ChartSettings, circle: Circle, slices: Slice[], open: number): void {
  // A slice that is nearly alone closes the ring.
  const largest = Math.max(...slices.map(({ share }) => share));
  // The gap is full up to a share of 0.98, halves at 0.99 and is gone at 1, where it would leave a
  // slit in a whole ring.
  const gap = GAP * circle.outer * Math.min(1, 50 * (1 - largest));
  for (const { middle, share, colour } of slices) {
    // The ends are found again from middle and share, then scaled. Middle 0.3, share 0.2 and
    // `open` 0.5 give 0.1 to 0.2.
    const ends: [number, number] = [(middle - share / 2) * open, (middle + share / 2) * open];
    drawSlice(g, w, circle, ends, colour, gap);
  }
}

/** The period, or how much all is together. */
function drawCentre(
  g: Ctx,
  w: ChartSettings,
  d: Ready,
  { label }: ChartState,
  { x, y, inner }: Circle,
  total: number,
  open: number,
): void {
  // The second text only sets the size: the total counts up with `open`, but is measured at its
  // full length, so the letters don't shrink on the way.
  const [text, longest] = hasPeriod(w, d)
    ? [label, longestOf(d.periods)]
    : [S0.fmt(total * open, w, d), S0.fmt(total, w, d)];
  const size = 0.42 * inner;
  const fitting = (1.7 * inner) / G.measureNumber(g, w, longest, size);
  G.number(g, w, text, x, y, size * Math.min(1, fitting), { align: 'center' });
}

/**
 * The frame comes first, as it paints the card beneath and answers the area in which all the rest
 * is laid out.
 */
export function drawDonut(g: Ctx, w: ChartSettings, d: Ready, state: ChartState, timing: ChartTiming): void {
  const area = G.frame(g, w, d, state);
  const isUpright = area.h > 1.2 * area.w;
  const circle = circleIn(w, area, isUpright);
  const { slices, total } = slicesAt(w, d, timing);
  const open = paced(timing.grow, 'smooth');
  drawRing(g, w, circle, slices, open);
  if (w.hole > 0.25) drawCentre(g, w, d, state, circle, total, open);

  const coming = clamp((timing.grow - 0.6) / 0.4, 0, 1);
  // Until `grow` passes 0.6 there is no text to lay out, and the alpha is still untouched, so
  // nothing needs restoring.
  if (coming === 0) return;
  const alpha = g.globalAlpha;
  g.globalAlpha = alpha * coming;
  const fpx = 0.04 * textSide(area) * textScale(w);
  // Text is sized for the longest values, so it holds still while the current ones change.
  const longest = w.donutValue === 'value' ? longestValues(w, d) : [fmtShare(0.888, true)];
  if (isUpright) drawList(g, w, area, circle.y + circle.outer + 1.5 * fpx, slices, { fpx, longest });
  else drawBeside(g, w, area, circle, slices, { fpx, longest });
  g.globalAlpha = alpha;
}
