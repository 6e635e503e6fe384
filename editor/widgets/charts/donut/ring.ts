// The ring of a donut: what its slices are worth at each moment, and how one is drawn.
import { TURN } from '../../../base/values/numbers';
import type { Ctx } from '../../../preview/types';
import { noShadow } from '../../core/parts';
import { G } from '../kit/g';
import { leading } from '../kit/moment';
import { oncePerData } from '../kit/once';
import type { ChartSettings } from '../settings';

/** What each slice is worth in every period, in the order of the ring. The last one holds all others, if any. */
export const slicesOf = oncePerData((d, count) => {
  const shown = leading(d, count);
  const others = [...d.cats.keys()].filter((k) => !shown.includes(k));
  const worth = (row: number[], k: number): number => Math.max(0, row[k]);
  return d.V.map((row) => {
    const rest = others.reduce((sum, k) => sum + worth(row, k), 0);
    return [...shown.map((k) => worth(row, k)), ...(others.length > 0 ? [rest] : [])];
  });
});

interface Ring {
  values: number[];
  total: number;
  /** Where each slice begins and ends, in turns from the top. */
  ends: [from: number, to: number][];
}

export function ringAt(slices: number[][], fi: number): Ring {
  const i = Math.floor(fi);
  const next = slices[i + 1] ?? slices[i];
  const values = slices[i].map((v, n) => v + (next[n] - v) * (fi - i));
  const sum = values.reduce((sum, v) => sum + v, 0);
  const total = Math.max(1e-9, sum);
  let end = 0;
  return { values, total, ends: values.map((v) => [end, (end += v / total)]) };
}

export const middleOf = ([from, to]: [number, number]): number => (from + to) / 2;

export interface Circle {
  x: number;
  y: number;
  outer: number;
  inner: number;
}

/** In radians. */
const THINNEST = 0.0005;

/** `gap` is the distance between two slices, px. */
export function drawSlice(
  g: Ctx,
  w: ChartSettings,
  { x, y, outer, inner }: Circle,
  [from, to]: [number, number],
  colour: string,
  gap: number,
): void {
  const angle = (to - from) * TURN;
  if (angle <= THINNEST) return;
  const [start, end] = [from, to].map((turns) => (turns - 0.25) * TURN);
  // As wide inside as outside.
  const inset = (radius: number): number => Math.min(gap / 2 / radius, angle / 2);
  g.beginPath();
  g.arc(x, y, outer, start + inset(outer), end - inset(outer));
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
