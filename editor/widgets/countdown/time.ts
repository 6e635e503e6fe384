// What a countdown can be set to, and what it shows at each moment.
import { twoDigits } from '../../base/values/time-texts';
import type { Clip } from '../../model/types';
import { readSettings } from '../core/kinds';
import type { WidgetSettings } from '../core/types';

export const countdownDefaults = () => ({
  /** "from": `secs` long, from `startAt` on; "end": to the end of the clip. */
  mode: 'from',
  secs: 10,
  startAt: 0,
  format: 'auto',
  decSep: '.',
  /** Stands there from zero on. */
  endText: '',
  /** How many of the last seconds have a colour of their own. */
  warnLast: 3,
  warnColor: '#ff3b30',
  pulse: true,
  label: '',
  labelPos: 'above',
  look: 'text',

  // The ring.
  accent: '#00d5b0',
  track: '#ffffff',
  trackAlpha: 0.22,
  /** Of the radius. */
  thick: 0.14,
  disc: true,
  glow: false,

  // The old film.
  face: '#9b9b9b',
  grain: true,
});
export type Countdown = ReturnType<typeof countdownDefaults>;

export const readCountdown = (w: WidgetSettings): Countdown => readSettings(countdownDefaults(), w);

/** Numbers that fall just short of a whole one are that one. */
const SLACK = 1e-6;

type Length = Pick<Clip, 'duration'>;

export const total = ({ duration }: Length, { mode, secs }: Countdown): number =>
  mode === 'end' ? duration : Math.max(0, secs);

/** Seconds from the clip's start. */
export const zeroAt = (clip: Length, w: Countdown): number =>
  (w.mode === 'end' ? 0 : w.startAt) + total(clip, w);

/** Below 0 after zero. */
export const remaining = (clip: Length, w: Countdown, tl: number): number =>
  Math.min(total(clip, w), zeroAt(clip, w) - tl);

function formatOf({ format }: Countdown, whole: number): string {
  if (format !== 'auto') return format;
  return whole > 3600 ? 'hh:mm:ss' : whole > 60 ? 'mm:ss' : 'ss';
}

/** Always rounded up: "1" stands until the end, and zero comes exactly at zero. */
export function countdownText(w: Countdown, rest: number, whole: number): string {
  if (rest <= SLACK && w.endText.trim()) return w.endText.trim();
  const time = Math.max(0, rest);
  const up = (pieces: number): number => Math.ceil(pieces * time - SLACK);
  const separator = w.decSep === ',' ? ',' : '.';
  const minutes = (s: number): string => `${twoDigits(Math.floor(s / 60))}:${twoDigits(s % 60)}`;
  switch (formatOf(w, whole)) {
    case 'ss.d':
      return `${Math.floor(up(10) / 10)}${separator}${up(10) % 10}`;
    case 'mm:ss.cc':
      return minutes(Math.floor(up(100) / 100)) + separator + twoDigits(up(100) % 100);
    case 'ss':
      return String(up(1));
    case 'mm:ss':
      return minutes(up(1));
    default:
      return `${twoDigits(Math.floor(up(1) / 3600))}:${minutes(up(1) % 3600)}`;
  }
}

export const isWarning = ({ warnLast }: Countdown, rest: number): boolean =>
  rest > SLACK && rest <= warnLast + SLACK;

/** Seconds since the number that is shown came up. */
const sinceChange = (rest: number): number => Math.ceil(rest - SLACK) - rest;

/** The number's scale: it pops with each of the last seconds, and springs at zero. */
export function pop(w: Countdown, rest: number): number {
  if (!w.pulse) return 1;
  if (rest <= SLACK) {
    const s = -rest;
    return s < 0.6 ? 1 + 0.32 * Math.exp(-7 * s) * Math.cos(16 * s) : 1;
  }
  return isWarning(w, rest) ? 1 + 0.26 * Math.max(0, 1 - sinceChange(rest) / 0.32) ** 2 : 1;
}

/** How far the hand of the old film got round, from 0 to 1. */
export const sweep = (rest: number): number => (rest > SLACK ? Math.max(0, sinceChange(rest)) : 0);
