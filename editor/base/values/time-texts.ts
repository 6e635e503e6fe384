// Times as the user reads and types them.
import { DEFAULT_FPS, frameIndex } from './numbers';

export const twoDigits = (n: number): string => String(n).padStart(2, '0');

/** HH:MM:SS:FF on the frame grid. */
export function timecode(sec: number, fps?: number): string {
  const rate = fps || DEFAULT_FPS;
  const wholeRate = Math.round(rate);
  let seconds: number;
  let frame: number;
  if (Math.abs(rate - wholeRate) < 1e-6) {
    const index = frameIndex(sec, wholeRate);
    seconds = Math.floor(index / wholeRate);
    frame = index % wholeRate;
  } else {
    const time = Number.isFinite(sec) ? Math.max(0, sec) : 0;
    seconds = Math.floor(time + 1e-9);
    frame = Math.min(Math.ceil(rate) - 1, frameIndex(time - seconds, rate));
  }
  const fields = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60, frame];
  return fields.map(twoDigits).join(':');
}

/** M:SS, rounded down; empty for a length that isn't known. */
export function durShort(sec: number): string {
  return Number.isFinite(sec) ? `${Math.floor(sec / 60)}:${twoDigits(Math.floor(sec % 60))}` : '';
}

/** A length or place in whole seconds: m:ss, from an hour on h:mm:ss. */
export function wholeTime(sec: number): string {
  const seconds = Math.round(sec);
  const minutes = Math.floor(seconds / 60);
  const rest = twoDigits(seconds % 60);
  return minutes < 60
    ? `${minutes}:${rest}`
    : `${Math.floor(minutes / 60)}:${twoDigits(minutes % 60)}:${rest}`;
}

/** m:ss.d; rounded to tenths first, so that 59.96 s reads 1:00. */
export function fmtTime(sec: number): string {
  const tenths = Number.isFinite(sec) ? Math.round(Math.max(0, sec) * 10) : 0;
  const seconds = (tenths % 600) / 10;
  return `${Math.floor(tenths / 600)}:${seconds < 10 ? '0' : ''}${seconds}`;
}

/** Seconds of "1:23.5", "83,5" or "01:02:03"; NaN for what isn't a time. */
export function parseTime(text: unknown): number {
  if (typeof text !== 'string' || !text.trim()) return Number.NaN;
  const pieces = text.trim().replace(',', '.').split(':').map(Number);
  return pieces.every(Number.isFinite) ? pieces.reduce((total, piece) => total * 60 + piece, 0) : Number.NaN;
}
