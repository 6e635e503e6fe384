// Lengths of time as the user types and reads them in the panels of widgets.
import { wholeTime } from '../../../base/values/time-texts';

const DURATION = /^(?:(?:(\d+):)?(\d+):)?(\d+(?:\.\d+)?)$/;

/** Seconds of "12,5", "1:30" or "1:02:05"; undefined for what is no time. */
export function parseDur(typed: string): number | undefined {
  const found = DURATION.exec(typed.trim().replace(',', '.'));
  if (!found) return undefined;
  const [, hours = 0, minutes = 0, seconds] = found;
  const isClock = found[2] !== undefined;
  if (isClock && !/^\d\d?(\.|$)/.test(seconds)) return undefined;
  return 3600 * Number(hours) + 60 * Number(minutes) + Number(seconds);
}

/** "0:12,5", "1:30", "1:02:05" */
export function fmtDur(duration: number): string {
  const tenths = Math.max(0, Math.round(duration * 10));
  return wholeTime(Math.floor(tenths / 10)) + (tenths % 10 > 0 ? `,${tenths % 10}` : '');
}
