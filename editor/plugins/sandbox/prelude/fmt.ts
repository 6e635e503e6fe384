// Writes numbers and times as a widget shows them.
import { clamp } from '../../../base/values/numbers';
import { twoDigits } from '../../../base/values/time-texts';
import { fmtTime, ROUNDING } from '../../engine/texts';

interface Options {
  /** "hh:mm:ss", "h:mm:ss" or "mm:ss", also with ".cc" or ".d" for parts of a second. */
  time?: string;
  decimals?: number;
  thousands?: string;
  decimalSep?: string;
  prefix?: string;
  suffix?: string;
}

function timeText(seconds: number, pattern: string): string {
  // At most two h's are passed on, so "hhh:mm" is treated like "hh:mm:ss".
  const text = fmtTime(
    seconds,
    pattern.startsWith('h') ? `${/^h+/.exec(pattern)![0].slice(0, 2)}:mm:ss` : 'mm:ss',
  );
  // 0.29 * 100 is 28.999999999999996, which would be cut to 28 without ROUNDING. The remainder
  // drops whole seconds: 75.25 gives 7525, then 25.
  const parts = (share: number) => Math.floor((Math.abs(seconds) + ROUNDING) * share) % share;
  if (pattern.includes('.cc')) return `${text}.${twoDigits(parts(100))}`;
  return pattern.includes('.d') ? `${text}.${parts(10)}` : text;
}

function numberText(n: number, { decimals, thousands, decimalSep }: Options): string {
  const [whole, rest] = n.toFixed(clamp(Math.trunc(Number(decimals)) || 0, 0, 6)).split('.');
  // Given as a function, the separator is inserted as it is; in a plain text "$&" would have a
  // special meaning.
  const grouped = thousands ? whole.replace(/\B(?=(?:\d{3})+$)/g, () => thousands) : whole;
  return rest ? grouped + (decimalSep ?? '.') + rest : grouped;
}

export function fmt(value: unknown, options?: Options): string {
  const { time, prefix = '', suffix = '' } = options ?? {};
  // What isn't a number counts as 0, so "x" with "$" and "!" gives "$0!".
  const n = Number(value) || 0;
  return prefix + (time ? timeText(n, String(time)) : numberText(n, options ?? {})) + suffix;
}
