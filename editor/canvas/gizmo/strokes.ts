// The lines and handles that are drawn on the picture; they are seen on any film.
import { radians } from '../../base/values/numbers';
import type { Ctx } from '../../preview/types';
import type { Point } from '../types';
import { DARK, TEAL } from './colours';

/** In pixels of the screen. */
const DASHES = [4, 3];

/** Along the surface's path, on a dark line of the same width. */
export function dashedLine(g: Ctx, px: number, colour: string): void {
  g.save();
  g.lineWidth = px;
  g.strokeStyle = 'rgba(0,0,0,0.45)';
  g.stroke();
  g.setLineDash(DASHES.map((length) => length * px));
  g.strokeStyle = colour;
  g.stroke();
  g.restore();
}

export function disc(g: Ctx, { x, y }: Point, radius: number, fill: string, px: number, line = DARK): void {
  g.beginPath();
  g.arc(x, y, radius, 0, 2 * Math.PI);
  g.fillStyle = fill;
  g.fill();
  g.lineWidth = px;
  g.strokeStyle = line;
  g.stroke();
}

/** `half` is half the length of its sides, `rot` in degrees. */
export function square(
  g: Ctx,
  { x, y }: Point,
  half: number,
  rot: number,
  px: number,
  [fill, line] = ['#fff', TEAL],
): void {
  g.save();
  g.translate(x, y);
  g.rotate(radians(rot));
  g.fillStyle = fill;
  g.fillRect(-half, -half, 2 * half, 2 * half);
  g.lineWidth = px;
  g.strokeStyle = line;
  g.strokeRect(-half, -half, 2 * half, 2 * half);
  g.restore();
}
