// The shapes behind the lines of a text.
import type { TextData } from '../../model/types';
import { _rnd } from '../../preview/effects/random';
import type { Ctx } from '../../preview/types';
import { polygon } from '../shapes/figures';
import type { Piece } from './layout';

/** px */
export const USUAL_MARGIN = 14;

interface Box {
  x0: number;
  x1: number;
  y0: number;
  y1: number;
  h: number;
}

type Point = [x: number, y: number];

const rounded =
  (share: number) =>
  (g: Ctx, { x0, x1, y0, h }: Box): void =>
    g.roundRect(x0, y0, x1 - x0, h, share * h);

/** Wavy edges and ragged ends, other ones for each line. */
function brush(g: Ctx, { x0, x1, y0, y1, h }: Box, line: number): void {
  const random = (n: number) => _rnd(31 * line + n);
  const wave = 0.07 * h;
  const steps = Array.from({ length: 15 }, (_, k) => k);
  const ends = steps.slice(0, 5);
  const across = (k: number) => x0 + ((x1 - x0) * k) / 14;
  const down = (k: number) => y0 + (h * (k + 0.5)) / 5;
  const edge =
    (y: number, seed: number) =>
    (k: number): Point => [across(k), y + (random(k + seed) - 0.5) * 2 * wave];
  polygon(g, [
    [x0 + 0.1 * h, y0 + wave * random(1)],
    ...steps.slice(1).map(edge(y0, 2)),
    ...ends.map((k): Point => [x1 + h * (0.05 + 0.18 * random(k + 40)), down(k)]),
    ...steps.toReversed().map(edge(y1, 60)),
    ...ends.toReversed().map((k): Point => [x0 - h * (0.05 + 0.2 * random(k + 80)), down(k)]),
  ]);
}

const box = (g: Ctx, { x0, x1, y0, h }: Box): void => g.rect(x0, y0, x1 - x0, h);

const shapes = new Map<string, (g: Ctx, box: Box, line: number) => void>(
  Object.entries({
    round: rounded(0.22),
    pill: rounded(0.5),
    slant(g: Ctx, { x0, x1, y0, y1, h }: Box) {
      const k = 0.32 * h;
      polygon(g, [
        [x0 + k, y0],
        [x1 + k, y0],
        [x1 - k, y1],
        [x0 - k, y1],
      ]);
    },
    tag(g: Ctx, { x0, x1, y0, y1, h }: Box) {
      polygon(g, [
        [x0, y0],
        [x1, y0],
        [x1 + 0.5 * h, (y0 + y1) / 2],
        [x1, y1],
        [x0, y1],
      ]);
    },
    brush,
  }),
);

/** How far the shapes' ends reach out of the box around the line, in its heights. */
const ENDS = new Map([
  ['slant', 0.32],
  ['tag', 0.5],
  ['brush', 0.25],
]);

const marginOf = ({ size, bgPad }: TextData): number => (bgPad === null ? USUAL_MARGIN : size * bgPad);
/** Of the background of a line. */
export const heightOf = ({ size }: TextData): number => 1.24 * size;

/** How far the background reaches beyond the words at each side, in px. */
export const backgroundReach = (t: TextData): number =>
  t.bg ? marginOf(t) + (ENDS.get(t.bgShape) ?? 0) * heightOf(t) : 0;

/** Capitals stand above the middle of a line, in some fonts so far that they would touch the background's edge. */
function middleOfCapitals(g: Ctx): number {
  const { actualBoundingBoxAscent: up, actualBoundingBoxDescent: down } = g.measureText('H');
  return (down - up) / 2;
}

/** Fills the background of a line, whose font must be set. */
export function _bgShape(g: Ctx, t: TextData, { x, y, width, i }: Piece): void {
  const margin = marginOf(t);
  const h = heightOf(t);
  const middle = y + middleOfCapitals(g);
  const around = { x0: x - margin, x1: x + width + margin, y0: middle - h / 2, y1: middle + h / 2, h };
  g.fillStyle = t.bg;
  g.beginPath();
  (shapes.get(t.bgShape) ?? box)(g, around, i);
  g.fill();
}
