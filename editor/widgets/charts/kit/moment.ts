// Where a chart stands at a time: how far it has grown, its values, and the places of its bars.
import { clamp } from '../../../base/values/numbers';
import type { Clip } from '../../../model/types';
import { paced, stretchOf } from '../../core/times';
import type { ChartSettings } from '../settings';
import type { ChartState, ChartTiming, Ready } from '../types';
import { oncePerData } from './once';

/** Without a time a still picture is drawn, from well within the data. */
const STILL = 0.62;

/** Shares of the stretch that the intro and the hold take at the most. */
const MOST = { intro: 0.4, hold: 0.3 };

/** Bars that follow one another at their own pace; more come closer together, so that the last isn't late. */
const IN_TURN = 10;

export function timing(
  clip: Pick<Clip, 'duration'> | undefined,
  tl: number | undefined,
  w: ChartSettings,
  periods: number,
  bars = IN_TURN,
): ChartTiming {
  const last = periods - 1;
  if (!clip || tl === undefined)
    return { t: 0, fi: STILL * last, later: () => STILL * last, pace: 0, grow: 1, gi: () => 1 };
  const [from, to] = stretchOf(clip, w);
  const length = Math.max(0.1, to - from);
  const intro = Math.min(clamp(w.intro, 0, 5), MOST.intro * length);
  const hold = Math.min(clamp(w.hold, 0, 10), MOST.hold * length);
  const run = Math.max(0.001, length - intro - hold);
  const t = tl - from;
  const stagger = clamp(w.stagger, 0, 0.3);
  const growing = Math.max(0.01, intro * (1 - Math.min(0.8, 6 * stagger)));
  const delay = stagger * intro * Math.min(1, IN_TURN / bars);
  const later = (seconds: number): number => clamp((t + seconds - intro) / run, 0, 1) * last;
  return {
    t,
    fi: later(0),
    later,
    pace: last / run,
    grow: clamp(t / Math.max(0.01, intro), 0, 1),
    gi: (place) => (intro === 0 ? 1 : paced(clamp((t - place * delay) / growing, 0, 1), 'out')),
  };
}

/** The categories' places in a period, by their values there and in so many periods `around` it. */
export const placesIn = oncePerData((d, period, around = 0) => {
  const rows = d.V.slice(period - around, period + around + 1);
  const sums = d.cats.map((_, k) => rows.reduce((sum, row) => sum + row[k], 0));
  const places: number[] = [];
  const order = sums.map((_, k) => k).sort((a, b) => sums[b] - sums[a]);
  for (const [place, k] of order.entries()) places[k] = place;
  return places;
});

/** All categories that come among the first `count` during the film: what is laid out for them never jumps. */
export const everAmong = oncePerData((d, count) => {
  const found = new Set<number>();
  for (const p of d.V.keys())
    for (const [k, place] of placesIn(d, p).entries()) if (place < count) found.add(k);
  return [...found].sort((a, b) => a - b);
});

/** How long the bar in each place becomes in the film, as a share of the longest at that time. */
export const longestIn = oncePerData((d, count) => {
  const shares = Array.from({ length: count }, () => 0);
  for (const [p, row] of d.V.entries()) {
    const places = placesIn(d, p);
    const most = Math.max(1e-9, row[places.indexOf(0)]);
    for (const [k, place] of places.entries())
      if (place < count) shares[place] = Math.max(shares[place], row[k] / most);
  }
  return shares;
});

/** So many categories whose largest values in the film are the largest, in that order. */
export const leading = oncePerData((d, count) => {
  const most = d.cats.map((_, k) => d.V.reduce((most, row) => Math.max(most, row[k]), -Infinity));
  return most
    .map((_, k) => k)
    .sort((a, b) => most[b] - most[a])
    .slice(0, count);
});

/** The largest value `among` some categories at a moment, and at least a little. */
export function largestAt({ V }: Ready, fi: number, among: number[]): number {
  const i = Math.floor(fi);
  const [from, to] = [V[i], V[Math.min(V.length - 1, i + 1)]];
  return among.reduce((most, k) => Math.max(most, from[k] + (to[k] - from[k]) * (fi - i)), 1e-9);
}

/** Seconds in which something goes before it changes at once, and comes again. */
const FADE = 0.25;
const LEVELS = 6;

/** How much is seen, 0 to 1, of what would jump whenever `keyAt` gives something else. */
export function steadiness({ later }: ChartTiming, keyAt: (fi: number) => unknown): number {
  const now = keyAt(later(0));
  for (let level = 0; level < LEVELS; level++) {
    const away = ((level + 1) / LEVELS) * FADE;
    if (keyAt(later(-away)) !== now || keyAt(later(away)) !== now) return level / LEVELS;
  }
  return 1;
}

/** Seconds: no eye follows bars that change their places quicker. */
const CHANGE = 0.5;

/** Where periods pass quickly, a change of places takes several of them, and short ones don't show. */
function rankAt(d: Ready, fi: number, pace: number, isEven: boolean): number[] {
  const last = d.periods.length - 1;
  // The chart begins and ends in the order of its first and last period.
  const reach = Math.max(1, Math.min((1 + CHANGE * pace) / 2, fi, last - fi));
  const rank = d.cats.map(() => 0);
  let weights = 0;
  for (let p = Math.max(0, Math.ceil(fi - reach)); p <= Math.min(last, fi + reach); p++) {
    const away = Math.abs(p - fi) / reach;
    const weight = 1 - paced(Math.min(1, away), isEven ? 'linear' : 'smooth');
    if (weight === 0) continue;
    const places = placesIn(d, p, Math.min(Math.floor(reach) - 1, p, last - p));
    for (const [k, place] of places.entries()) rank[k] += weight * place;
    weights += weight;
  }
  return rank.map((sum) => sum / weights);
}

function labelAt({ periods, numericPeriods }: Ready, i: number, j: number, fr: number): string {
  const [from, to] = [Number(periods[i]), Number(periods[j])];
  if (numericPeriods && Number.isInteger(from) && Number.isInteger(to))
    return String(Math.round(from + (to - from) * fr));
  return periods[fr < 0.5 ? i : j];
}

/** Values move evenly, so that numbers count evenly; places ease from one period to the next. */
export function stateAt(d: Ready, fi: number, w: ChartSettings, pace = 0): ChartState {
  const last = d.periods.length - 1;
  const i = Math.min(last, Math.floor(fi));
  const j = Math.min(last, i + 1);
  const fr = fi - i;
  return {
    vals: d.V[i].map((v, k) => v + (d.V[j][k] - v) * fr),
    rank: rankAt(d, fi, pace, w.stepEase === 'linear'),
    label: labelAt(d, i, j, fr),
    i,
    j,
    fr,
  };
}

/** Degrees by which a swaying camera turns to each side. */
const SWAY = 25;

/** How far the camera of the 3D bars has turned after so many seconds, in degrees. */
export function orbitAt({ orbit, orbitMode }: ChartSettings, tl = 0): number {
  return orbitMode === 'swing' ? SWAY * Math.sin((2 * Math.PI * tl * Math.abs(orbit)) / 20) : tl * orbit;
}
