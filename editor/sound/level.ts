// What every level meter shows: a scale from −60 dB to full scale, a level that falls slowly, and a peak that stays.
import { clamp } from '../base/values/numbers';

export const MIN_DB = -60;
/** Quieter is shown as silence. */
export const SILENT_DB = -59;
/** Of full scale. */
export const CLIPPING = 0.985;
/** What is left of a level with each frame of the screen. */
const FALL = 0.9;
const HOLD_MS = 1600;

export const levelDb = (level: number): number => (level > 0.00001 ? 20 * Math.log10(level) : MIN_DB);

/** How much of a bar the level fills. */
export const levelPct = (level: number): number => clamp(1 - levelDb(level) / MIN_DB, 0, 1) * 100;

export const fallingLevel = (shown: number, peak: number): number => (peak > shown ? peak : shown * FALL);

export const takesHold = (peak: number, held: number, heldMs: number): boolean =>
  peak >= held || heldMs > HOLD_MS;
