// Takes the flat ground out of a picture, with soft edges and without a rim of its colour.
import type { Colour, Ground, Mask } from './types';

const NEIGHBOURS = [-1, 0, 1].flatMap((dy) => [-1, 0, 1].map((dx) => [dx, dy] as const));

/** The mean colour of the figure just behind an edge pixel: it is what the edge would have been without the ground. */
function inner(d: Uint8ClampedArray, around: number[], isEdge: (i: number) => boolean): Colour | null {
  const sums = [0, 0, 0, 0];
  for (const j of around) {
    if (isEdge(j)) continue;
    for (let c = 0; c < 3; c++) sums[c] += d[4 * j + c];
    sums[3]++;
  }
  const [r, g, b, n] = sums as [number, number, number, number];
  return n > 0 ? [r / n, g / n, b / n] : null;
}

/** How much of an edge pixel is figure, from 0 to 1, if its colour lies between the ground's and the figure's. */
function share(colour: Colour, ground: Colour, figure: Colour): number {
  const span = figure.map((value, c) => value - ground[c]);
  const length = span.reduce((sum, value) => sum + value ** 2, 0);
  if (length === 0) return 1;
  const along = colour.reduce((sum, value, c) => sum + (value - ground[c]) * span[c], 0) / length;
  return Math.min(1, Math.max(0, along));
}

export function bezTla(
  d: Uint8ClampedArray,
  W: number,
  H: number,
  { m, bg, tlo }: Ground & { m: Mask },
): Uint8ClampedArray<ArrayBuffer> {
  const out = new Uint8ClampedArray(d);
  const around = (i: number): number[] => {
    const [x, y] = [i % W, Math.floor(i / W)];
    return NEIGHBOURS.filter(([dx, dy]) => x + dx >= 0 && x + dx < W && y + dy >= 0 && y + dy < H).map(
      ([dx, dy]) => i + dy * W + dx,
    );
  };
  const touchesGround = (i: number): boolean => {
    const [x, y] = [i % W, Math.floor(i / W)];
    for (let v = Math.max(0, y - 1); v <= Math.min(H - 1, y + 1); v++)
      for (let u = Math.max(0, x - 1); u <= Math.min(W - 1, x + 1); u++) if (tlo[v * W + u]) return true;
    return false;
  };
  const isEdge = (i: number): boolean => !m[i] || touchesGround(i);
  for (let i = 0; i < W * H; i++) {
    if (tlo[i]) out.fill(0, 4 * i, 4 * i + 4);
    else if (m[i] && touchesGround(i)) {
      const figure = inner(d, around(i), isEdge);
      if (!figure) continue;
      const colour: Colour = [d[4 * i], d[4 * i + 1], d[4 * i + 2]];
      const alpha = share(colour, bg, figure);
      if (alpha <= 0 || alpha >= 1) continue;
      for (let c = 0; c < 3; c++) out[4 * i + c] = (colour[c] - (1 - alpha) * bg[c]) / alpha;
      out[4 * i + 3] = d[4 * i + 3] * alpha;
    }
  }
  return out;
}
