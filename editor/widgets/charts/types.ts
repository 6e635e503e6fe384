// What charts are drawn from.
import type { Ctx } from '../../preview/types';
import type { ChartSettings } from './settings';

export interface ChartCategory {
  name: string;
  /** As written in the data. */
  color: string | null;
}

/** A table that was understood. Everybody shares it: it's never changed. */
export interface Ready {
  ok: true;
  /** Their names; a list without periods has a single one. */
  periods: string[];
  cats: ChartCategory[];
  /** The value of category c in period p is `V[p][c]`; gaps are filled. */
  V: number[][];
  /** How many they were. */
  gaps: number;
  /** Some are read as decimals that the language would write as thousands. */
  isUnclear: boolean;
  /** Found in the data; mostly empty. */
  title: string;
  /** Years and the like, between which a label can count. */
  numericPeriods: boolean;
  /** There are only whole numbers. */
  ints: boolean;
}

export type ChartData = Ready | { ok: false; err: 'empty' | 'nonumbers' | 'parse' };

export interface ChartTiming {
  /** Seconds since the chart began. */
  t: number;
  /** Where the chart stands among its periods: 2.5 is half-way from the third to the fourth. */
  fi: number;
  /** Where it stands so many seconds later, or earlier. */
  later(seconds: number): number;
  /** How many periods pass in a second. */
  pace: number;
  /** How far the chart came in, evenly from 0 to 1. */
  grow: number;
  /** How far the bar at a place has grown, 0 to 1: they follow one another. */
  gi(place: number): number;
}

/** The moment that is drawn. */
export interface ChartState {
  vals: number[];
  /** The place of each category, 0 for the first; on its way to another one it lies between both. */
  rank: number[];
  /** Of the period. */
  label: string;
  /** The period before `fi`, the one after it, and the share of the way between them. */
  i: number;
  j: number;
  fr: number;
}

/** A corner of the plot; the first one lies in the row of the title. */
export type PeriodPlace = 'tr' | 'bl' | 'br';

/** What is left of the card for the plot; px around the card's middle. */
export interface ChartArea {
  x: number;
  y: number;
  w: number;
  h: number;
  /** The card's size and its corner. */
  CW: number;
  CH: number;
  x0: number;
  y0: number;
  /** The card's inner margin. */
  pad: number;
  /** Size of the title's letters. */
  tpx: number;
  /** The room of the period's big label, in its corner; nothing if there is none. */
  period: { w: number; h: number };
  /** Draws that label, smaller if asked. */
  drawPeriod(scale?: number): void;
}

/** Draws a chart around the origin, inside its card. Whoever calls it restores the surface's settings. */
export type DrawFn = (g: Ctx, w: ChartSettings, d: Ready, state: ChartState, timing: ChartTiming) => void;
