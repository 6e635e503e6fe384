// How the chroma key compares colours: without their brightness, so that shadows on the screen are keyed too.
import { U } from '../../base/u';

/** In 0..1. */
export type Colour = [r: number, g: number, b: number];

export const DEFAULT_KEY = '#00ff00';

/** Green for a text that is no colour; any alpha is left out. */
export function hexToRgb(hex: string): Colour {
  const [r, g, b] = U.parseColor(hex) ?? [0, 255, 0];
  return [r / 255, g / 255, b / 255];
}

/** Cb and Cr of BT.601. The shader of the chroma key has the same numbers. */
export const _uv = (r: number, g: number, b: number): [cb: number, cr: number] => [
  0.5 - 0.168736 * r - 0.331264 * g + 0.5 * b,
  0.5 + 0.5 * r - 0.418688 * g - 0.081312 * b,
];
