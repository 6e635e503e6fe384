// Tells whether the sides of a picture cut a digit off, whose rest may look like another one.
import { components } from './components';
import type { Box, Point, SegmentContext } from './types';

/** Columns that are looked at on either side of a picture's side. */
export const BESIDE = 8;
/** So far a digit that only touches the side reaches beyond it. */
const RIM = 4;
/** Pixels between the segments of one digit. */
const GAP = 2;

/** Where the digits have ink near the left side and near the right one; `x` counts from there. */
export function inkAtSides(digits: Box[], { m2, w2, h, sides: [begin, end] }: SegmentContext): Point[][] {
  const isInk = (column: number, y: number): boolean =>
    m2[y * w2 + column] === 1 && digits.some(({ x0, x1 }) => x0 <= column && column <= x1);
  const places = Array.from({ length: BESIDE * h }, (_, i) => ({ x: i % BESIDE, y: Math.floor(i / BESIDE) }));
  return [
    places.filter(({ x, y }) => isInk(begin[y] + x, y)),
    places.filter(({ x, y }) => isInk(end[y] - x, y)),
  ];
}

/** `wide` is the mask of the picture with `BESIDE` more columns on either side, `w` its width. */
export function isCut(atSides: Point[][], wide: Uint8Array, w: number, h: number): boolean {
  // Half of them lie beyond the picture, and come first.
  const columns = 2 * BESIDE;
  return atSides.some((points, side) => {
    const ink = new Uint8Array(columns * h);
    for (let i = 0; i < ink.length; i++) {
      const [x, y] = [i % columns, Math.floor(i / columns)];
      if (!wide[y * w + (side === 0 ? x : w - 1 - x)]) continue;
      for (let row = y; row <= Math.min(h - 1, y + GAP); row++)
        ink.fill(1, row * columns + x, row * columns + Math.min(columns, x + GAP + 1));
    }
    const { lab, comps } = components(ink, columns, h);
    const far = new Set(comps.filter(({ x0 }) => x0 < BESIDE - RIM).map(({ id }) => id));
    return points.some(({ x, y }) => far.has(lab[y * columns + BESIDE + x]));
  });
}
