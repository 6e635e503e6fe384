// Colour texts "#rrggbb" and "#rrggbbaa": reading, writing and mixing them.
import { clamp } from './numbers';

/** Red, green and blue in 0..255, alpha in 0..1. */
export type Rgba = [r: number, g: number, b: number, a: number];

const BLACK = '#000000';
const HEX_COLOUR = /^#?([\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})$/i;

/** Null for anything that is not 3, 4, 6 or 8 hexadecimal digits, with or without "#". */
export function parseColor(text: string | null | undefined): Rgba | null {
  // Records from files may hold what can't even become a text.
  const found = typeof text === 'string' && HEX_COLOUR.exec(text.trim())?.[1];
  if (!found) return null;
  const digits = found.length < 6 ? found.replace(/./g, '$&$&') : found;
  const channel = (i: number): number => Number.parseInt(digits.slice(i, i + 2), 16);
  return [channel(0), channel(2), channel(4), digits.length === 8 ? channel(6) / 255 : 1];
}

const hexPair = (v: number): string =>
  Math.round(clamp(Number(v) || 0, 0, 255))
    .toString(16)
    .padStart(2, '0');

/** `r`, `g`, `b` in 0..255, `a` in 0..1; a full or missing alpha is not written. */
export function colorHex(r: number, g: number, b: number, a = 1): string {
  const [alpha, ...rgb] = [a * 255, r, g, b].map(hexPair);
  return `#${rgb.join('')}${alpha === 'ff' ? '' : alpha}`;
}

/** The colour for a drawing surface, its own alpha multiplied by `factor`. */
export function rgba(colour: string | null | undefined, factor = 1, fallback = BLACK): string {
  const [r, g, b, a] = parseColor(colour) ?? parseColor(fallback) ?? [0, 0, 0, 1];
  return `rgba(${r},${g},${b},${Number(clamp(a * factor, 0, 1).toFixed(4))})`;
}

/** The colour at share `k` (0..1) of the way from `a` to `b`. */
export function mixColor(a: string, b: string, k: number): string {
  const from = parseColor(a);
  const to = parseColor(b);
  if (!from || !to) return a;
  const share = clamp(Number(k) || 0, 0, 1);
  const mix = (i: number): number => from[i] + (to[i] - from[i]) * share;
  return colorHex(mix(0), mix(1), mix(2), mix(3));
}

/** The colour without its alpha, as colour fields of the page want it. */
export function opaqueHex(colour: string | null | undefined, fallback = BLACK): string {
  const parsed = parseColor(colour);
  return parsed ? colorHex(parsed[0], parsed[1], parsed[2]) : fallback;
}

/** Of its red, green and blue together. */
const DARK = 200;

/** Letters that a shadow only smears. */
export function isDark(colour: string): boolean {
  const [r, g, b] = parseColor(colour) ?? [0, 0, 0];
  return r + g + b < DARK;
}

/** The colour written so that every drawing surface takes it; they throw at what isn't one. */
export function readColour(text: string, missing: string): string {
  const parsed = parseColor(text);
  return parsed ? colorHex(...parsed) : missing;
}
