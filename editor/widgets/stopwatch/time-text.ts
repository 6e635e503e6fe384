// How a stopwatch writes its time: always rounded down.
import { twoDigits } from '../../base/values/time-texts';

/** In the order of lists. */
export const FORMATS = [
  'hh:mm:ss',
  'h:mm:ss',
  'mm:ss',
  'hh:mm:ss.d',
  'hh:mm:ss.cc',
  'mm:ss.cc',
  'ss.cc',
] as const;

interface TimeLook {
  format: string;
  decSep: string;
}

/** Keeps times like 1.1 s, which fall just short, on their hundredth. */
const SLACK = 1e-6;

/**
 * Formats without hours let the minutes or seconds run on: 3725 seconds are 62:05 as minutes, but
 * 1:02:05 with hours.
 */
export function stopwatchText({ format, decSep }: TimeLook, seconds: number): string {
  // NaN becomes 0 through `||`, and a time before the start is held at 0.
  const time = Math.max(0, seconds || 0);
  const s = Math.floor(time + SLACK);
  const hours = Math.floor(s / 3600);
  const rest = `${twoDigits(Math.floor(s / 60) % 60)}:${twoDigits(s % 60)}`;
  const minutes = `${twoDigits(Math.floor(s / 60))}:${twoDigits(s % 60)}`;
  const separator = decSep === ',' ? ',' : '.';
  const tenth = `${separator}${Math.floor(time * 10 + SLACK) % 10}`;
  // 4.35 * 100 gives 434.99999999999994 in floating point; the slack lifts it over 435, so 35 is
  // written and not 34.
  const hundredths = separator + twoDigits(Math.floor(time * 100 + SLACK) % 100);
  switch (format) {
    case 'h:mm:ss':
      return `${hours}:${rest}`;
    case 'mm:ss':
      return minutes;
    case 'hh:mm:ss.d':
      return `${twoDigits(hours)}:${rest}${tenth}`;
    case 'hh:mm:ss.cc':
      return `${twoDigits(hours)}:${rest}${hundredths}`;
    case 'mm:ss.cc':
      return minutes + hundredths;
    case 'ss.cc':
      return twoDigits(s) + hundredths;
    // Takes 'hh:mm:ss' and also any format that isn't known.
    default:
      return `${twoDigits(hours)}:${rest}`;
  }
}

/**
 * Longer than an hour, so that the labels show where formats differ: 62 minutes against 1:02.
 */
const SAMPLE = 3725.47;

/** "HH:mm:ss — 01:02:05" */
export function formatLabel(format: string, look: TimeLook): string {
  // Only the shown name gets capital hours; the time is written with the format as it is stored.
  const name = format.replace(/^hh/, 'HH').replace(/^h:/, 'H:');
  return `${name} — ${stopwatchText({ ...look, format }, SAMPLE)}`;
}
