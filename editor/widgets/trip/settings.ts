// What the figures of a trip can be set to.
import { clamp } from '../../base/values/numbers';
import { readSettings } from '../core/kinds';
import type { WidgetSettings } from '../core/types';

/** In the order of the panel and of the picture. */
export const STATS = ['dist', 'max', 'avg', 'time', 'now'] as const;
export type Stat = (typeof STATS)[number];

export const tripDefaults = () => ({
  /** The speedometer that was chosen; empty: the one at the same time. */
  srcId: '',
  show_dist: true,
  show_max: true,
  show_avg: true,
  show_time: true,
  show_now: false,
  /** The average leaves out stops. */
  avgMoving: true,
  distDec: 1,
  /** Less than a kilometre is written in metres. */
  meters: true,
  decSep: ',',
  title: '',
  /** "column" or "row". */
  layout: 'column',
  showChart: true,
  /** "sofar": the line grows; "all": the whole trip is there from the start. */
  chartMode: 'sofar',
  accent: '#00d5b0',
  panel: true,
  panelColor: '#0b0f14',
  panelAlpha: 0.6,
  glow: false,
});
export type Trip = ReturnType<typeof tripDefaults>;

export function readTrip(w: WidgetSettings): Trip {
  const read = readSettings(tripDefaults(), w);
  return { ...read, title: read.title.trim(), distDec: clamp(Math.round(read.distDec), 0, 2) };
}

export const shown = (w: Trip): Stat[] => STATS.filter((stat) => w[`show_${stat}`]);

/** The speed as the speedometer names it, the distance that goes with it, and what a second at speed 1 adds to it. */
export interface Units {
  speed: string;
  dist: string;
  f: number;
}

const HOURLY = 1 / 3600;
const UNITS = new Map<string, Omit<Units, 'speed'>>([
  ['km/h', { dist: 'km', f: HOURLY }],
  ['kmh', { dist: 'km', f: HOURLY }],
  ['mph', { dist: 'mi', f: HOURLY }],
  ['kn', { dist: 'nm', f: HOURLY }],
  ['kt', { dist: 'nm', f: HOURLY }],
  ['m/s', { dist: 'km', f: 1 / 1000 }],
]);

export function unitsOf(written: unknown): Units {
  const speed = String(written ?? '').trim() || 'km/h';
  return { speed, ...(UNITS.get(speed.toLowerCase()) ?? { dist: '', f: HOURLY }) };
}
