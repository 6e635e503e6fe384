// What lying and upright bars have in common.
import { clamp } from '../../base/values/numbers';
import type { Ctx, Drawable } from '../../preview/types';
import { noShadow } from '../core/parts';
import { G } from './kit/g';
import { everAmong, largestAt, placesIn, steadiness } from './kit/moment';
import { legible } from './kit/text';
import { longestValues } from './kit/values';
import type { ChartSettings } from './settings';
import type { ChartArea, ChartState, ChartTiming, Ready } from './types';

interface Bar {
  /** Its corner on the upper left. */
  x: number;
  y: number;
  width: number;
  height: number;
  radius: number;
  isVertical: boolean;
  colour: string;
  /** How much darker it starts, and how much lighter it ends. */
  shades: [start: number, end: number];
  /** px around it */
  glow: number;
}

/** True if its picture fills it. */
export function drawBody(g: Ctx, w: ChartSettings, bar: Bar, picture: Drawable | null): boolean {
  const { x, y, radius, isVertical, colour, shades } = bar;
  const width = Math.max(0.01, bar.width);
  const height = Math.max(0.01, bar.height);
  const body = isVertical
    ? g.createLinearGradient(0, y + height, 0, y + height - Math.max(1, height))
    : g.createLinearGradient(x, 0, x + Math.max(1, width), 0);
  body.addColorStop(0, G.light(colour, shades[0]));
  body.addColorStop(1, G.light(colour, shades[1]));
  g.fillStyle = body;
  if (w.glow) G.glow(g, colour, bar.glow);
  G.rr(g, x, y, width, height, radius);
  g.fill();
  noShadow(g);
  return G.imgMode(w) === 'fill' && G.fillImg(g, w, picture, x, y, width, height, radius, isVertical);
}

/** Of the card's smaller side: the corners of thick bars are no rounder than those of thinner ones. */
const ROUNDEST = 0.14;

export const radiusOf = (w: ChartSettings, thickness: number, { CW, CH }: ChartArea): number =>
  clamp(w.round, 0, 0.5) * Math.min(thickness, ROUNDEST * Math.min(CW, CH));

/**
 * How much of a bar's texts is seen, 0 to 1: they fade while another bar, on its way to a better place, passes over
 * them. `room` is that of the texts, as a share of a bar's room.
 */
export function clarity(k: number, shown: number[], rank: number[], goals: number[], room: number): number {
  const passing = shown.filter((other) => goals[other] < goals[k]);
  const away = passing.reduce((least, other) => Math.min(least, Math.abs(rank[other] - rank[k])), 1);
  const clear = Math.min(1, room);
  const covered = 0.7 * clear;
  return clamp((away - covered) / (clear - covered), 0, 1);
}

/** How much of the grid is seen, 0 to 1: it goes while its steps become others. */
export const gridClarity = (
  d: Ready,
  timing: ChartTiming,
  among: number[],
  stepOf: (most: number) => number,
): number => steadiness(timing, (fi) => stepOf(largestAt(d, fi, among)));

/** The bars that stand beside one another. */
export interface Row {
  places: number;
  /** The place of each category, and the one that it moves to. */
  rank: number[];
  goals: number[];
  shown: number[];
  /** Categories that are shown at some time. */
  among: number[];
  /** The largest value. */
  most: number;
}

/** In the order of their values, or `unsorted` of them at the most in that of the data. */
export function rowOf(w: ChartSettings, d: Ready, state: ChartState, fi: number, unsorted: number): Row {
  const inOrder = d.cats.map((_, k) => k);
  const places = w.sort ? G.topN(w, d.cats.length) : Math.min(unsorted, d.cats.length);
  const rank = w.sort ? state.rank : inOrder;
  const shown = inOrder.filter((k) => rank[k] < places);
  const among = w.sort ? everAmong(d, places) : shown;
  const goals = w.sort ? placesIn(d, state.j) : inOrder;
  return { places, rank, goals, shown, among, most: largestAt(d, fi, among) };
}

export interface ValueLook {
  /** How values are written. */
  written: ChartSettings;
  vpx: number;
  width: number;
}

/** Long numbers are shortened where they couldn't be read. */
export function valueLook(g: Ctx, w: ChartSettings, d: Ready, room: number, size: number): ValueLook {
  const widest = Math.max(...longestValues(w, d).map((value) => G.measureNumber(g, w, value, size, false)));
  const vpx = size * Math.min(1, room / widest);
  if (vpx < size && vpx < legible(w) && !w.compact)
    return valueLook(g, { ...w, compact: true }, d, room, size);
  return { written: w, vpx, width: Math.min(room, widest) };
}
