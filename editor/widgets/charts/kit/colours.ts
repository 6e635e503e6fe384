// The colours of categories.
import type { ChartSettings } from '../settings';
import type { Ready } from '../types';

export { glow, light } from '../../core/parts';

const hexes = (digits: string): string[] => digits.split(' ').map((hex) => `#${hex}`);

export const PALETTES: Record<string, string[]> = {
  vivid: hexes(
    'ff3b5c ffb020 2ed573 1e90ff a55eea ff6b81 00d2d3 ff9f43 5f27cd 10ac84 ee5253 48dbfb f368e0 feca57 576574 c8d6e5',
  ),
  neon: hexes('ff2bd6 00e5ff 39ff14 fff200 ff6a00 8a2be2 00ff9c ff004c 1f51ff ffd300 ff00ff 00ffd5'),
  pastel: hexes('ffadad ffd6a5 fdffb6 caffbf 9bf6ff a0c4ff bdb2ff ffc6ff f1c0e8 cfbaf0 a3c4f3 90dbf4'),
  ocean: hexes('03045e 023e8a 0077b6 0096c7 00b4d8 48cae4 90e0ef ade8f4 caf0f8 0a9396 94d2bd e9d8a6'),
  sunset: hexes('f94144 f3722c f8961e f9844a f9c74f 90be6d 43aa8b 4d908e 577590 277da1 b5179e 7209b7'),
  mono: hexes('ffffff e6e6e6 cccccc b3b3b3 999999 808080 666666 4d4d4d'),
};

/** The category's own colour, else its turn in the palette. */
export function color(d: Ready, k: number, { palette }: ChartSettings): string {
  // Only the table's own keys count, so a name such as "toString" isn't taken from the prototype;
  // unknown names get the vivid palette.
  const colours = Object.hasOwn(PALETTES, palette) ? PALETTES[palette] : PALETTES.vivid;
  // Colours repeat when the palette runs out: mono has 8, so category 9 gets the colour at index
  // 1. It goes by the category's index, not its rank, so a colour stays with its category as
  // places change.
  return d.cats[k].color ?? colours[k % colours.length];
}
