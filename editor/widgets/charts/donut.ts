// The donut: a ring of shares, which sweeps open and then follows the data.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import type { Ctx, Drawable } from '../../preview/types';
import { _mix, noShadow } from '../core/parts';
import { paced } from '../core/times';
import { hasPeriod, textScale } from './kit/card';
import { G } from './kit/g';
import { labelsIn } from './kit/labels';
import { leading, steadiness } from './kit/moment';
import { oncePerData } from './kit/once';
import { S0 } from './kit/s0';
import { spread } from './kit/spread';
import { fmtShare, longestValues } from './kit/values';
import type { ChartSettings } from './settings';
import type { ChartArea, ChartState, ChartTiming, Ready } from './types';

const TURN = 2 * Math.PI;
/**
 * The slice of all others stands for many categories, so it has no category index from which
 * S0.color could give it a colour.
 */
const OTHERS = '#7f8c8d';

/** What each slice is worth in every period, in the order of the ring. The last one holds all others, if any. */
const slicesOf = oncePerData(({ V, cats, ...d }, count) => {
  // Sorted by each category's largest value in the film, not by the current period. So the order
  // of the slices is fixed, and only their sizes move.
  const shown = leading({ V, cats, ...d }, count);
  const others = cats.map((_, k) => k).filter((k) => !shown.includes(k));
  const worth = (row: number[], k: number): number => Math.max(0, row[k]);
  // A negative value counts as 0, as a slice can't be smaller than nothing. With the row [5, -2,
  // 3, 1] and shown [0, 2], the result is [5, 3, 1]: the last is 0 + 1.
  return V.map((row) => [
    ...shown.map((k) => worth(row, k)),
    ...(others.length > 0 ? [others.reduce((sum, k) => sum + worth(row, k), 0)] : []),
  ]);
});

interface Ring {
  values: number[];
  total: number;
  /** Where each slice begins and ends, in turns. */
  ends: [from: number, to: number][];
}

/**
 * `fi` is a place between periods: the whole part picks the row, the fraction goes on towards the
 * next. With 10 and then 20, an `fi` of 0.25 gives 12.5.
 */
function ringAt(slices: number[][], fi: number): Ring {
  const i = Math.floor(fi);
  // The last period has no next one, so it is blended with itself and stays as it is.
  const next = slices[i + 1] ?? slices[i];
  const values = slices[i].map((v, n) => v + (next[n] - v) * (fi - i));
  // If all values are 0 this keeps the division below from giving NaN; each slice then begins and
  // ends at 0, and drawSlice leaves it out.
  const total = Math.max(
    1e-9,
    values.reduce((sum, v) => sum + v, 0),
  );
  let end = 0;
  // The old `end` is read before the sum is raised, so each slice begins exactly where the one
  // before it ended. Values [2, 1, 1] give [0, 0.5], [0.5, 0.75], [0.75, 1].
  const ends = values.map((v): [number, number] => [end, (end += v / total)]);
  return { values, total, ends };
}

const middleOf = ([from, to]: [number, number]): number => (from + to) / 2;

interface Slice {
  name: string;
  colour: string;
  picture: Drawable | null;
}

interface Circle {
  x: number;
  y: number;
  outer: number;
  inner: number;
}

/** Of the ring's radius, between two slices. */
const GAP = 0.014;

function drawSlice(
  g: Ctx,
  w: ChartSettings,
  { x, y, outer, inner }: Circle,
  [from, to]: [number, number],
  colour: string,
  gap: number,
): void {
  const angle = (to - from) * TURN;
  if (angle <= 0.0005) return;
  // Canvas angles start at the right, while turns are counted from the top: 0.25 turns becomes
  // angle 0.
  const [start, end] = [from, to].map((turns) => (turns - 0.25) * TURN);
  // The gap is as wide inside as outside.
  const inset = (radius: number): number => Math.min(gap / 2 / radius, angle / 2);
  g.beginPath();
  // The inset is half the gap as an angle at that radius, and at most half the slice, so that the
  // start never passes the end.
  g.arc(x, y, outer, start + inset(outer), end - inset(outer));
  // Runs backwards, so that the outline goes out along the rim and returns along the hole as one
  // closed shape.
  g.arc(x, y, inner, end - inset(inner), start + inset(inner), true);
  g.closePath();
  const body = g.createRadialGradient(x, y, inner, x, y, outer);
  body.addColorStop(0, G.light(colour, -0.18));
  body.addColorStop(1, G.light(colour, 0.12));
  g.fillStyle = body;
  if (w.glow) G.glow(g, colour, 0.08 * outer);
  g.fill();
  noShadow(g);
}

/** Smaller shares have no label; it comes until they are so much larger. */
const LEAST = 0.03;
/**
 * A share of 0.03 gives 0, 0.035 gives a half and 0.04 a full label.
 */
const COMING = 0.01;

/** Labels stand on both sides of the ring, with a line to their slices. */
function drawLabels(
  g: Ctx,
  w: ChartSettings,
  d: Ready,
  area: ChartArea,
  circle: Circle,
  slices: Slice[],
  timing: ChartTiming,
  values: { texts: string[]; longest: string[] },
  ringIn: (fi: number) => Ring,
  fpx: number,
): void {
  const { x, y, outer } = circle;
  // One picture is enough to narrow the text of all labels, so that they share one size.
  const iconRoom = slices.some(({ picture }) => picture) ? 2.2 * fpx : 0;
  const elbow = 1.14 * outer;
  const textX = elbow + 1.1 * fpx;
  const width = area.w / 2 - textX - iconRoom;
  const names = slices.map(({ name }) => name);
  // Measured with the longest values, not the current ones, so that letters keep their size while
  // numbers count.
  const labels = labelsIn(g, w, names, values.longest, width, 0.9 * fpx);
  const { ends } = ringIn(timing.fi);
  const alpha = g.globalAlpha;
  const isRight = (i: number, fi: number): boolean => middleOf(ringIn(fi).ends[i]) <= 0.5;
  // A label also fades around the moment when its slice's middle crosses the bottom, since it then
  // jumps to the other side. Shares too small for a label skip that check.
  const clear = slices.map((_, i) => {
    const share = ends[i][1] - ends[i][0];
    const seen = U.clamp((share - LEAST) / COMING, 0, 1);
    return seen && seen * steadiness(timing, (fi) => isRight(i, fi));
  });
  for (const side of [1, -1]) {
    const down = slices
      .map((_, i) => i)
      .filter((i) => clear[i] > 0 && isRight(i, timing.fi) === side > 0)
      .sort((a, b) => side * (a - b));
    const angles = down.map((i) => middleOf(ends[i]) * TURN);
    // A label that is only coming takes less height, so its neighbours move aside gradually.
    const heights = down.map((i) => labels.height * 1.15 * clear[i]);
    const wishes = angles.map((angle) => y - elbow * Math.cos(angle));
    const places = spread(wishes, heights, area.y, area.y + area.h);
    for (const [n, i] of down.entries()) {
      const { name, colour, picture } = slices[i];
      const [dx, dy] = [Math.sin(angles[n]), -Math.cos(angles[n])];
      g.globalAlpha = alpha * clear[i];
      g.strokeStyle = colour;
      g.lineWidth = Math.max(1, 0.08 * fpx);
      g.lineJoin = 'round';
      g.beginPath();
      g.moveTo(x + 1.02 * outer * dx, y + 1.02 * outer * dy);
      g.lineTo(x + 1.08 * outer * dx, y + 1.08 * outer * dy);
      g.lineTo(x + side * (elbow + 0.2 * fpx), places[n]);
      g.lineTo(x + side * (elbow + 0.8 * fpx), places[n]);
      g.stroke();
      if (picture) G.icon(g, w, picture, x + side * (textX + 0.9 * fpx), places[n], 1.8 * fpx, colour);
      labels.draw({
        name,
        value: values.texts[i],
        x: x + side * (textX + (picture ? iconRoom : 0)),
        y: places[n],
        align: side > 0 ? 'left' : 'right',
        valueColour: _mix(colour, w.textColor, 0.35),
      });
    }
  }
  g.globalAlpha = alpha;
}

/** Rows side by side, each so many. */
const MOST_ROWS = 14;

/** In upright films the names stand in a list below the ring. */
function drawList(
  g: Ctx,
  w: ChartSettings,
  area: ChartArea,
  top: number,
  slices: Slice[],
  values: { texts: string[]; longest: string[] },
  fpx: number,
): void {
  // 20 slices make 2 columns of 10 rows; up to 14 stay in one.
  const columns = Math.ceil(slices.length / MOST_ROWS);
  const rows = Math.ceil(slices.length / columns);
  const pitch = Math.min(2.4 * fpx, (area.y + area.h - top) / rows);
  const size = Math.min(fpx, 0.65 * pitch) / Math.sqrt(columns);
  const width = area.w / columns - (columns > 1 ? 1.5 * size : 0);
  const valueWidth = Math.max(...values.longest.map((value) => G.measureNumber(g, w, value, size)));
  const nameX = 1.9 * size;
  const nameWidth = width - nameX - valueWidth - 0.6 * size;
  const names = slices.map(({ name }) => name);
  const npx = G.sizeOfNames(g, w, names, nameWidth, size);
  for (const [i, { name, colour, picture }] of slices.entries()) {
    // Columns are filled one after the other: with 10 rows, slice 12 stands third in the second
    // column.
    const x = area.x + Math.floor(i / rows) * (area.w / columns);
    const y = top + ((i % rows) + 0.5) * pitch;
    if (picture) G.icon(g, w, picture, x + 0.7 * size, y, 1.5 * size, colour);
    else {
      G.rr(g, x + 0.2 * size, y - 0.45 * size, 0.9 * size, 0.9 * size, 0.25 * size);
      g.fillStyle = colour;
      g.fill();
    }
    G.name(g, w, name, x + nameX, y, nameWidth, npx);
    const look = { align: 'right', color: _mix(colour, w.textColor, 0.35) } as const;
    G.number(g, w, values.texts[i], x + width, y, size, look);
  }
}

export function drawDonut(g: Ctx, w: ChartSettings, d: Ready, state: ChartState, timing: ChartTiming): void {
  const area = G.frame(g, w, d, state);
  const count = G.topN(w, d.cats.length);
  // Must get the same count as slicesOf, because slice n of the ring takes its name and colour
  // from shown[n].
  const shown = leading(d, count);
  const worth = slicesOf(d, count);
  const ringIn = (fi: number): Ring => ringAt(worth, fi);
  const { values, total, ends } = ringIn(timing.fi);
  const slices = shown.map((k): Slice => ({
    name: d.cats[k].name,
    colour: S0.color(d, k, w),
    picture: G.imgMode(w) === 'off' ? null : G.img(w, d, k),
  }));
  // One value more than the shown categories means that slicesOf added the sum of the others at
  // the end.
  if (values.length > shown.length)
    slices.push({ name: I18N.t('chart.others'), colour: OTHERS, picture: null });

  const isUpright = area.h > 1.2 * area.w;
  const fpx = 0.04 * Math.min(area.h, 1.25 * area.w) * textScale(w);
  const outer = isUpright ? Math.min(0.42 * area.w, 0.3 * area.h) : Math.min(0.32 * area.w, 0.42 * area.h);
  const circle = {
    x: area.x + area.w / 2,
    y: area.y + (isUpright ? outer + fpx : area.h / 2),
    outer,
    inner: outer * U.clamp(w.hole, 0, 0.9),
  };
  const open = paced(timing.grow, 'smooth');
  // A slice that is all alone closes the ring.
  const alone = Math.max(...values) / total;
  // Full up to a share of 0.98, half as wide at 0.99, and gone at 1.
  const gap = GAP * outer * Math.min(1, 50 * (1 - alone));
  // Both ends are scaled by `open`, so the slices unfold together clockwise from the top.
  for (const [i, { colour }] of slices.entries())
    drawSlice(g, w, circle, [ends[i][0] * open, ends[i][1] * open], colour, gap);

  const isValue = w.donutValue === 'value';
  const isRunning = d.periods.length > 1;
  const texts = {
    texts: values.map((v) => (isValue ? S0.fmt(v, w, d) : fmtShare(v / total, isRunning))),
    longest: isValue ? longestValues(w, d) : [fmtShare(0.888, true)],
  };
  const alpha = g.globalAlpha;
  // Texts wait for the ring: nothing at a `grow` of 0.6, half at 0.8, all at 1.
  g.globalAlpha = alpha * U.clamp((timing.grow - 0.6) / 0.4, 0, 1);
  if (g.globalAlpha > 0) {
    if (isUpright) drawList(g, w, area, circle.y + outer + 1.5 * fpx, slices, texts, fpx);
    else drawLabels(g, w, d, area, circle, slices, timing, texts, ringIn, fpx);
  }
  g.globalAlpha = alpha;

  if (w.hole <= 0.25) return;
  const size = 0.42 * circle.inner;
  const middle = hasPeriod(w, d) ? state.label : S0.fmt(total * open, w, d);
  // The size comes from all periods or the full total, so the text doesn't shrink while it changes
  // or counts up in the intro.
  const longest = hasPeriod(w, d) ? d.periods : [S0.fmt(total, w, d)];
  const widest = Math.max(...longest.map((text) => G.measureNumber(g, w, text, size)));
  // At an inner radius of 100, text has 170 px: one 200 px wide at size 42 is drawn at 35.7.
  const fitted = size * Math.min(1, (1.7 * circle.inner) / widest);
  G.number(g, w, middle, circle.x, circle.y, fitted, { align: 'center' });
}
