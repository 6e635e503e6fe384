// How the chroma key compares colours: without their brightness, so that shadows on the screen are keyed too.
import { parseColor } from '../../base/values/colours';

/** In 0..1. */
export type Colour = [r: number, g: number, b: number];

export const DEFAULT_KEY = '#00ff00';

/** Green for a text that is no colour; any alpha is left out. */
export function hexToRgb(hex: string): Colour {
  const [r, g, b] = parseColor(hex) ?? [0, 255, 0];
  return [r / 255, g / 255, b / 255];
}

/** What red, green and blue add to Cb and Cr of BT.601. */
export const CB = [-0.168736, -0.331264, 0.5] as const;
export const CR = [0.5, -0.418688, -0.081312] as const;

export const _uv = (r: number, g: number, b: number): [cb: number, cr: number] => [
  0.5 + CB[0] * r + CB[1] * g + CB[2] * b,
  0.5 + CR[0] * r + CR[1] * g + CR[2] * b,
];
