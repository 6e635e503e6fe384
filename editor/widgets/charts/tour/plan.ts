// Which bars the camera visits, in which order, and how high they are. They stand one unit apart.
import { clamp } from '../../../base/values/numbers';
import { G } from '../kit/g';
import { placesIn } from '../kit/moment';
import type { ChartSettings } from '../settings';
import type { Ready } from '../types';

export interface TourItem {
  /** The category. */
  k: number;
  /** Its last value. */
  v: number;
  /** Where it stands in the row: the camera comes to 0 first. */
  x: number;
  h: number;
  /** The number that is shown as its place. */
  rank: number;
}

export interface TourPlan {
  items: TourItem[];
  /** The height of the largest. */
  Hm: number;
  n: number;
}

/** True for lying bars, the first on top. */
export const poz = ({ tourDir }: ChartSettings): boolean => tourDir === 'h';

/** The flattest bar that is still seen. */
const FLATTEST = 0.03;

function chosen({ tourOrder }: ChartSettings, d: Ready, n: number): number[] {
  if (tourOrder === 'data') return d.cats.map((_, k) => k).slice(0, n);
  const places = placesIn(d, d.periods.length - 1);
  const best = Array.from({ length: n }, () => 0);
  for (const [k, place] of places.entries()) if (place < n) best[place] = k;
  return tourOrder === 'asc' ? best.reverse() : best;
}

export function plan(w: ChartSettings, d: Ready): TourPlan {
  const n = G.topN(w, d.cats.length);
  const Hm = (poz(w) ? Math.max(4.5, 1.2 * n) : 3.2) * clamp(w.height3d, 0.2, 3);
  const ks = chosen(w, d, n);
  const values = ks.map((k) => d.V.at(-1)![k]);
  const most = Math.max(1e-9, ...values);
  const byValue = values.map((_, i) => i).sort((a, b) => values[b] - values[a]);
  const rankOf = (i: number): number => {
    if (w.rankMode === 'countdown') return n - i;
    if (w.rankMode === 'order') return i + 1;
    const place = byValue.indexOf(i);
    return w.rankMode === 'valueRev' ? n - place : place + 1;
  };
  const items = ks.map((k, x) => {
    const v = values[x];
    return { k, v, x, h: Math.max(FLATTEST, (v / most) * Hm), rank: rankOf(x) };
  });
  return { items, Hm, n };
}
