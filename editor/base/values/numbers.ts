// Ids, limits, angles and frame numbers.

const ID_DIGITS = 36;
const SERIALS = ID_DIGITS ** 6;
let serial = Math.floor(Math.random() * SERIALS);

/** A new id for a track, clip, media item, group or LUT; none comes twice while the program runs. */
export function uid(): string {
  serial = (serial + 1) % SERIALS;
  return `id${Date.now().toString(ID_DIGITS)}${serial.toString(ID_DIGITS)}`;
}

/** When the limits cross, the lower one wins. */
export const clamp = (v: number, min: number, max: number): number => Math.max(min, Math.min(max, v));

/** The whole way round, in radians. */
export const TURN = 2 * Math.PI;
export const radians = (degrees: number): number => (degrees * Math.PI) / 180;

export const toTenths = (value: number): number => Math.round(value * 10) / 10;
export const toHundredths = (value: number): number => Math.round(value * 100) / 100;

export const DEFAULT_FPS = 30;

export const MEGABYTE = 1024 ** 2;
export const GIGABYTE = 1024 ** 3;

/** "12.3"; what would read "0.0" is "< 0.1". */
export function megabytes(bytes: number, places = 1): string {
  const least = 10 ** -places;
  return bytes > 0 && bytes < least * MEGABYTE ? `< ${least}` : (bytes / MEGABYTE).toFixed(places);
}

// Keeps times like 38/30 s, which fall just short of their frame, on it.
const FRAME_SLACK = 1e-6;

/** The frame shown at a time; 0 before the start. */
export function frameIndex(sec: number, fps?: number): number {
  return Number.isFinite(sec) && sec > 0 ? Math.floor(sec * (fps || DEFAULT_FPS) + FRAME_SLACK) : 0;
}
