// Measures a cut-out figure: how much ground lies around it, where its neck is, how large it is.
import { pole } from '../sheets/boxes';
import type { Mask, MaskBox } from '../sheets/types';

/** Of a picture's border: more ground than that is surely a plain one. */
export const PLAIN = 0.9;

/** How much of the picture's border is ground, from 0 to 1. */
export function brzegTla(tlo: Mask | null, W: number, H: number): number {
  if (!tlo) return 0;
  let ground = 0;
  for (let x = 0; x < W; x++) ground += tlo[x] + tlo[W * (H - 1) + x];
  for (let y = 1; y < H - 1; y++) ground += tlo[W * y] + tlo[W * y + W - 1];
  return ground / (2 * W + 2 * Math.max(0, H - 2));
}

const SOLID = 128;

/** How wide the figure is in each row, with small steps evened out. */
function widthsOf(alfa: Uint8ClampedArray, W: number, H: number): number[] {
  const widths = Array.from({ length: H }, (_, y) =>
    alfa.subarray(W * y, W * (y + 1)).reduce((sum, a) => sum + (a > SOLID ? 1 : 0), 0),
  );
  const reach = Math.max(1, Math.round(H / 100));
  return widths.map((_, y) => {
    const near = widths.slice(Math.max(0, y - reach), y + reach + 1);
    return near.reduce((sum, width) => sum + width, 0) / near.length;
  });
}

/** The narrowest row between a head and clearly wider shoulders; null without them. */
export function szyja(alfa: Uint8ClampedArray, W: number, H: number): number | null {
  const widths = widthsOf(alfa, W, H);
  const top = widths.findIndex((width) => width > 0.02 * W);
  if (top < 0) return null;
  let head = 0;
  let neck: number | null = null;
  for (let y = top; y < H; y++) {
    const width = widths[y];
    if (neck === null) {
      head = Math.max(head, width);
      if (y - top > 0.12 * H && width < 0.8 * head) neck = y;
      continue;
    }
    const least = widths[neck];
    if (width < least) neck = y;
    else if (width > 1.35 * least && width > 0.9 * head && width - least > 0.04 * W) return neck;
  }
  return null;
}

/** An alpha; fainter pixels are nothing. */
export const FAINT = 16;

/** The box of all that is less transparent than `prog`, above row `doY`. */
export const ramka = (alfa: Uint8ClampedArray, W: number, H: number, prog: number, doY = H): MaskBox | null =>
  pole(
    Uint8Array.from(alfa, (a) => (a > prog ? 1 : 0)),
    W,
    0,
    0,
    W,
    Math.min(H, doY),
  );
