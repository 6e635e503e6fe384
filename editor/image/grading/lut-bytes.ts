// How a look-up table is stored: as the text of a picture that the graphics card reads.
import { U } from '../../base/u';
import type { Lut } from '../../model/types';

/** Levels in 0..1. */
export type Colour = [r: number, g: number, b: number];
export type Look = (...colour: Colour) => Colour;

/** Colours along an edge: the packed picture has this number squared as its width, and cards take no more. */
export const LUT_MAX_SIZE = 64;

/** More arguments at once are too many for a call. */
const SLICE = 0x8000;

export function _toBase64(bytes: Uint8Array): string {
  let text = '';
  for (let i = 0; i < bytes.length; i += SLICE) text += String.fromCharCode(...bytes.subarray(i, i + SLICE));
  return btoa(text);
}

export const _fromBase64 = (text: string): Uint8Array =>
  Uint8Array.from(atob(text), (char) => char.charCodeAt(0));

/** Where a colour stands among the bytes of a table of `n`³: a picture of `n` squares side by side, one for each blue. */
const byteAt = (n: number, r: number, g: number, b: number): number => (g * n * n + b * n + r) * 3;

/** A table of what the look makes of `n` × `n` × `n` colours. */
export function bake(look: Look, n: number): Omit<Lut, 'id'> {
  const bytes = new Uint8Array(n ** 3 * 3);
  const last = n - 1;
  for (let b = 0; b < n; b++)
    for (let g = 0; g < n; g++)
      for (let r = 0; r < n; r++) {
        const colour = look(r / last, g / last, b / last);
        bytes.set(
          colour.map((level) => Math.round(U.clamp(level, 0, 1) * 255)),
          byteAt(n, r, g, b),
        );
      }
  return { size: n, data: _toBase64(bytes), name: '' };
}
