// Turns numbers, times and texts into the words that a widget shows.
import { twoDigits } from '../../base/values/time-texts';
import { shortNumber } from './fields';
import { source } from './sources';
import type { Scope } from './types';

/** Seconds that rounding may cost: 0.29 × 100 is a little less than 29. */
export const ROUNDING = 1e-6;

interface Clock {
  h: number;
  m: number;
  s: number;
  /** Hundredths. */
  c: number;
}

/**
 * Clocks without an hours field let the minutes run on past 59, so 1 h 2 min reads 62.
 */
const minutes = ({ h, m }: Clock): number => 60 * h + m;

const TIME_TEXTS: Record<string, (clock: Clock) => string> = {
  'hh:mm:ss': ({ h, m, s }) => [h, m, s].map(twoDigits).join(':'),
  'h:mm:ss': ({ h, m, s }) => `${h}:${twoDigits(m)}:${twoDigits(s)}`,
  'mm:ss': (clock) => `${twoDigits(minutes(clock))}:${twoDigits(clock.s)}`,
  'mm:ss.cc': (clock) => `${twoDigits(minutes(clock))}:${twoDigits(clock.s)}.${twoDigits(clock.c)}`,
  'ss.cc': (clock) => `${60 * minutes(clock) + clock.s}.${twoDigits(clock.c)}`,
  'm:ss': (clock) => `${minutes(clock)}:${twoDigits(clock.s)}`,
};

/** Rounded down, like every running clock. */
export function fmtTime(seconds: number, pattern: string): string {
  // Only own keys count, so a pattern such as "constructor" finds no inherited function. Unknown
  // patterns, "time" among them, read as mm:ss.
  const known = Object.hasOwn(TIME_TEXTS, pattern) ? pattern : 'mm:ss';
  // NaN counts as 0. The sign is taken off first, since rounding down a negative number would move
  // it away from zero.
  const total = Math.abs(seconds || 0) + ROUNDING;
  const text = TIME_TEXTS[known]({
    h: Math.floor(total / 3600),
    m: Math.floor(total / 60) % 60,
    s: Math.floor(total) % 60,
    c: Math.floor(total * 100) % 100,
  });
  return seconds < 0 ? `-${text}` : text;
}

/**
 * "up" subtracts a trace first, so that 2.0000000001 doesn't become 3. "th" puts a no-break space
 * before each group of three digits, which keeps the number on one line.
 */
const WHOLE: Record<string, (n: number) => string> = {
  int: (n) => String(Math.round(n)),
  up: (n) => String(Math.ceil(n - 1e-9)),
  th: (n) => String(Math.round(n)).replace(/\B(?=(?:\d{3})+$)/g, '\u00A0'),
};

function written(value: unknown, option: string): string {
  if (value === undefined || value === null || typeof value === 'object') return '';
  const n = Number(value);
  // This comes before the check for numbers, so a text that is no number still reads as a clock at
  // zero.
  if (option === 'time' || Object.hasOwn(TIME_TEXTS, option)) return fmtTime(n, option);
  if (Number.isFinite(n)) {
    if (/^\d$/.test(option)) return n.toFixed(Number(option));
    if (Object.hasOwn(WHOLE, option)) return WHOLE[option](n);
  }
  // Only real numbers are shortened; a text like "2.50" stays as it was written.
  if (typeof value === 'number' && !option) return shortNumber(value);
  return option === 'upper' ? String(value).toUpperCase() : String(value);
}

/** Fills in "{v}", the value, and sources like "{param.title:upper}". */
export const format = (template: string, v: unknown, sc: Scope): string =>
  template.replace(/\{([a-z.]+)(?::([^}]*))?\}/gi, (_, name: string, option = '') =>
    written(name === 'v' ? v : source(name, sc), option),
  );
