// Takes the flat ground out of a picture, with soft edges and without a rim of its colour.
import type { Colour, Ground, Mask } from './types';

const NEIGHBOURS = [-1, 0, 1].flatMap((dy) => [-1, 0, 1].map((dx) => [dx, dy] as const));

/** How much of an edge pixel is figure, from 0 to 1, if its colour lies between the ground's and the figure's. */
function share(colour: Colour, ground: Colour, figure: Colour): number {
  const span = figure.map((value, c) => value - ground[c]);
  const length = span.reduce((sum, value) => sum + value ** 2, 0);
  if (length === 0) return 1;
  const along = colour.reduce((sum, value, c) => sum + (value - ground[c]) * span[c], 0) / length;
  return Math.min(1, Math.max(0, along));
}

/** In a corner between two limbs the ground's colour reaches further in. */
const LAYERS = 3;

export function bezTla(
  d: Uint8ClampedArray,
  W: number,
  H: number,
  { m, bg, tlo }: Ground & { m: Mask },
): Uint8ClampedArray<ArrayBuffer> {
  const out = new Uint8ClampedArray(d);
  /** 1 where nothing of the figure is left, or less than half. */
  const open = Uint8Array.from(tlo);
  const around = (i: number): number[] => {
    const [x, y] = [i % W, Math.floor(i / W)];
    return NEIGHBOURS.filter(([dx, dy]) => x + dx >= 0 && x + dx < W && y + dy >= 0 && y + dy < H).map(
      ([dx, dy]) => i + dy * W + dx,
    );
  };
  const touchesGround = (i: number): boolean => {
    const [x, y] = [i % W, Math.floor(i / W)];
    for (let v = Math.max(0, y - 1); v <= Math.min(H - 1, y + 1); v++)
      for (let u = Math.max(0, x - 1); u <= Math.min(W - 1, x + 1); u++) if (open[v * W + u]) return true;
    return false;
  };
  const colourAt = (i: number): Colour => [d[4 * i], d[4 * i + 1], d[4 * i + 2]];
  const distance = (i: number): number =>
    bg.reduce((sum, value, c) => sum + Math.abs(d[4 * i + c] - value), 0);
  /** What an edge pixel would have been without the ground: like the one beside it that has least of it. */
  const figureAt = (i: number): Colour => {
    const [j] = around(i)
      .filter((near) => m[near])
      .sort((a, b) => distance(b) - distance(a));
    return colourAt(j);
  };
  const soften = (i: number): void => {
    const colour = colourAt(i);
    const alpha = share(colour, bg, figureAt(i));
    if (alpha <= 0 || alpha >= 1) return;
    for (let c = 0; c < 3; c++) out[4 * i + c] = (colour[c] - (1 - alpha) * bg[c]) / alpha;
    out[4 * i + 3] = d[4 * i + 3] * alpha;
  };

  for (let i = 0; i < W * H; i++) if (tlo[i]) out.fill(0, 4 * i, 4 * i + 4);
  const done = new Uint8Array(W * H);
  for (let layer = 0; layer < LAYERS; layer++) {
    const edge: number[] = [];
    for (let i = 0; i < W * H; i++) if (m[i] && !done[i] && touchesGround(i)) edge.push(i);
    for (const i of edge) soften(i);
    for (const i of edge) {
      done[i] = 1;
      if (out[4 * i + 3] < 128) open[i] = 1;
    }
  }
  return out;
}
