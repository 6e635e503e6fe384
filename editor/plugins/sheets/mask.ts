// Tells the figures of a picture from its ground, be that transparent or of one colour.
import type { Analysis, Colour, Mask } from './types';

/** Looking for transparency, every so many pixels are enough. */
const EVERY = 7;
const CLEAR = 16;
const CLEAR_SHARE = 0.05;
/** A fainter pixel belongs to no figure. */
const FAINT = 24;

/** Sums of the differences of red, green and blue. */
const SAME_CORNER = 30;
const LIKE_GROUND = 48;

function hasClearGround(d: Uint8ClampedArray, pixels: number): boolean {
  let clear = 0;
  for (let i = 0; i < pixels; i += EVERY) if (d[4 * i + 3] < CLEAR) clear++;
  return clear * EVERY > CLEAR_SHARE * pixels;
}

const difference = (d: Uint8ClampedArray, i: number, [r, g, b]: Colour): number =>
  Math.abs(d[4 * i] - r) + Math.abs(d[4 * i + 1] - g) + Math.abs(d[4 * i + 2] - b);

/** The colour that most corners agree on; of equals that of the first one. */
function groundColour(d: Uint8ClampedArray, W: number, H: number): Colour {
  const corners = [0, W - 1, W * (H - 1), W * H - 1];
  const colours = corners.map((i): Colour => [d[4 * i], d[4 * i + 1], d[4 * i + 2]]);
  const votes = colours.map((one) => corners.filter((i) => difference(d, i, one) < SAME_CORNER).length);
  return colours[votes.indexOf(Math.max(...votes))];
}

/** What is like the ground and joined to the picture's edge: white eyes within a white figure's outline aren't. */
function floodGround(d: Uint8ClampedArray, W: number, H: number, bg: Colour): Mask {
  const reached = new Uint8Array(W * H);
  const queue = new Uint32Array(W * H);
  let end = 0;
  const visit = (i: number): void => {
    if (reached[i] || (d[4 * i + 3] > FAINT && difference(d, i, bg) > LIKE_GROUND)) return;
    reached[i] = 1;
    queue[end++] = i;
  };
  for (let x = 0; x < W; x++) {
    visit(x);
    visit(W * (H - 1) + x);
  }
  for (let y = 0; y < H; y++) {
    visit(W * y);
    visit(W * y + W - 1);
  }
  for (let next = 0; next < end; next++) {
    const i = queue[next];
    const x = i % W;
    if (x > 0) visit(i - 1);
    if (x < W - 1) visit(i + 1);
    if (i >= W) visit(i - W);
    if (i < W * (H - 1)) visit(i + W);
  }
  return reached;
}

export function analizuj(d: Uint8ClampedArray, W: number, H: number): Analysis {
  const przezr = hasClearGround(d, W * H);
  const bg = przezr ? null : groundColour(d, W, H);
  const tlo = bg && floodGround(d, W, H, bg);
  const m = new Uint8Array(W * H);
  for (let i = 0; i < m.length; i++) m[i] = d[4 * i + 3] > FAINT && !tlo?.[i] ? 1 : 0;
  return { m, przezr, bg, tlo };
}
