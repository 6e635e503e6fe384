// What a counter can be set to, and the number that it shows at each moment.
import { clamp } from '../../base/values/numbers';
import type { Clip } from '../../model/types';
import { readSettings } from '../core/kinds';
import { _span01, stretchOf } from '../core/times';
import type { WidgetSettings } from '../core/types';

export const counterDefaults = () => ({
  vFrom: 0,
  vTo: 12_500,
  decimals: 0,
  thousands: 'space',
  decSep: ',',
  prefix: '',
  suffix: '',
  ease: 'out',
  /** Seconds from the clip's start; null: its end. */
  startAt: 0,
  stopAt: null as number | null,
  pop: true,
  label: '',
  labelPos: 'above',
  /** "plain" or "roll". */
  look: 'plain',

  // Rolling drums.
  /** Leading zeros: "dim", "hide" or "show". */
  lead: 'dim',
  rollBg: true,
  cellColor: '#15171c',
});
export type Counter = ReturnType<typeof counterDefaults>;

export function readCounter(w: WidgetSettings): Counter {
  const read = readSettings(counterDefaults(), w);
  return { ...read, decimals: clamp(Math.round(read.decimals), 0, 3) };
}

/** Between groups of three digits. */
export const SEPS = new Map([
  ['space', '\u00A0'],
  ['comma', ','],
  ['dot', '.'],
  ['none', ''],
]);

export const decimalSign = ({ decSep }: Counter): string => (decSep === '.' ? '.' : ',');

/** The number; what rounds to zero has no sign. */
export function fmt(w: Counter, value: number): string {
  const { decimals } = w;
  const isNegative = value < -1e-9 && Math.abs(value) >= 0.5 * 10 ** -decimals;
  const [whole, fraction] = Math.abs(value).toFixed(decimals).split('.');
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, SEPS.get(w.thousands) ?? '');
  return `${isNegative ? '−' : ''}${grouped}${fraction ? decimalSign(w) + fraction : ''}`;
}

export const full = (w: Counter, value: number): string => w.prefix + fmt(w, value) + w.suffix;

type Length = Pick<Clip, 'duration'>;

export const valueAt = (clip: Length, w: Counter, tl: number): number =>
  w.vFrom + (w.vTo - w.vFrom) * _span01(clip, w, tl, w.ease);

/** Seconds that the number pops for when it has arrived. */
const POP = 0.45;

export function pop(clip: Length, w: Counter, tl: number): number {
  const s = tl - stretchOf(clip, w)[1];
  if (!w.pop || s < 0 || s > POP) return 1;
  return 1 + 0.16 * Math.sin((Math.PI * s) / POP) * (1 - (0.3 * s) / POP);
}
