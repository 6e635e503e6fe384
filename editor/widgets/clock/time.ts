// The time of day that a clock shows.
import { clamp } from '../../base/values/numbers';
import { twoDigits } from '../../base/values/time-texts';
import type { Clip } from '../../model/types';
import { _realElapsed } from '../core/films';
import type { Clock } from './settings';

const HOUR = 3600;
const DAY = 24 * HOUR;

const TIME = /^(\d\d?)(?:[:.](\d\d?))?(?:[:.](\d\d?))?$/;

/** Seconds since midnight of "8", "8.05" or "08:05:30"; undefined for what is no time of day. */
export function parse(typed: string): number | undefined {
  const found = TIME.exec(typed.trim());
  const [hours, minutes, seconds] = (found ?? []).slice(1).map((part = '0') => Number(part));
  if (!found || hours > 23 || minutes > 59 || seconds > 59) return undefined;
  return hours * HOUR + minutes * 60 + seconds;
}

/** In seconds; it goes on past midnight. */
export function timeAt(clip: Clip, w: Clock, tl: number): number {
  const from = parse(w.startClock) ?? 12 * HOUR;
  if (w.mode === 'span') {
    const to = parse(w.endClock) ?? from + 6 * HOUR;
    const span = to > from ? to - from : to - from + DAY;
    return from + span * (clip.duration > 0 ? clamp(tl / clip.duration, 0, 1) : 0);
  }
  const passed = Math.max(0, tl);
  return from + (w.mode === 'film' ? passed : _realElapsed(clip.start, clip.start + passed));
}

export function digital({ h12, digiSec }: Pick<Clock, 'h12' | 'digiSec'>, time: number): string {
  const s = Math.floor((((time % DAY) + DAY) % DAY) + 1e-6) % DAY;
  const hours = Math.floor(s / HOUR);
  const minutes = twoDigits(Math.floor(s / 60) % 60);
  const end = digiSec ? `${minutes}:${twoDigits(s % 60)}` : minutes;
  return h12 ? `${hours % 12 || 12}:${end} ${hours >= 12 ? 'PM' : 'AM'}` : `${twoDigits(hours)}:${end}`;
}
