// Lines of straight pieces: every frame consists of them, and can be drawn up to a part of its length.
import { clamp } from '../../base/values/numbers';
import type { Ctx } from '../../preview/types';

export type Point = readonly [x: number, y: number];
export type Polyline = readonly Point[];

const SAME = 1e-6;
/** Points of each rounded corner, 9° apart. */
const CORNER_STEPS = 10;

const distance = ([ax, ay]: Point, [bx, by]: Point): number => Math.hypot(bx - ax, by - ay);

export const lengthOf = (line: Polyline): number =>
  line.slice(1).reduce((sum, point, i) => sum + distance(line[i], point), 0);

const isClosed = (line: Polyline): boolean => line.length > 2 && distance(line[0], line.at(-1)!) < SAME;

/** Traces the lines one after the other as far as the share `p` of their whole length reaches. */
export function trace(g: Ctx, lines: readonly Polyline[], p: number): void {
  let left = clamp(p, 0, 1) * lines.reduce((sum, line) => sum + lengthOf(line), 0);
  g.beginPath();
  for (const line of lines) {
    if (left <= 0) return;
    g.moveTo(...line[0]);
    const length = lengthOf(line);
    if (isClosed(line) && left >= length - SAME) {
      // Joined at its first corner too.
      line.slice(1, -1).forEach((point) => g.lineTo(...point));
      g.closePath();
      left -= length;
      continue;
    }
    for (const [i, to] of line.slice(1).entries()) {
      const from = line[i];
      const step = distance(from, to);
      const share = step > left ? left / step : 1;
      g.lineTo(from[0] + (to[0] - from[0]) * share, from[1] + (to[1] - from[1]) * share);
      left -= step;
      if (left <= 0) return;
    }
  }
}

/** Closed and clockwise, from the top left corner on. */
export function roundedRect(x0: number, y0: number, x1: number, y1: number, radius: number): Polyline {
  const r = clamp(radius, 0, Math.max(0, Math.min(x1 - x0, y1 - y0) / 2));
  if (r < 0.5) {
    return [
      [x0, y0],
      [x1, y0],
      [x1, y1],
      [x0, y1],
      [x0, y0],
    ];
  }
  const middles: Polyline = [
    [x1 - r, y0 + r],
    [x1 - r, y1 - r],
    [x0 + r, y1 - r],
    [x0 + r, y0 + r],
  ];
  const corners = middles.flatMap(([x, y], corner) =>
    Array.from({ length: CORNER_STEPS + 1 }, (_, i): Point => {
      const angle = (corner - 1 + i / CORNER_STEPS) * (Math.PI / 2);
      return [x + r * Math.cos(angle), y + r * Math.sin(angle)];
    }),
  );
  return [[x0 + r, y0], ...corners];
}
