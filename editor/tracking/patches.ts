// Cuts patches out of a frame for the tracker, which sees the marked object upright.
import { clamp } from '../base/values/numbers';
import type { Grab } from './csrt/options';
import type { Frame, Marked, Point } from './types';

/** Points of the frame along each side of a patch's pixel. */
const MOST_POINTS = 4;

/** From the marked object's own upright place to the frame, and back. */
export function turnedView({ x: px, y: py, angle }: Marked) {
  const turn = ({ x, y }: Point, sin: number, cos: number): Point => ({
    x: px + (x - px) * cos - (y - py) * sin,
    y: py + (x - px) * sin + (y - py) * cos,
  });
  return {
    toFrame: (point: Point): Point => turn(point, Math.sin(angle), Math.cos(angle)),
    toView: (point: Point): Point => turn(point, -Math.sin(angle), Math.cos(angle)),
  };
}

/** `frame` answers the one to look at. Beyond its edges its outermost pixels go on: black would count as an edge. */
export function patchesOf(frame: () => Frame, marked: Marked): Grab {
  const { toFrame } = turnedView(marked);
  const [sin, cos] = [Math.sin(marked.angle), Math.cos(marked.angle)];
  let patch = new Uint8ClampedArray(0);
  return (cx, cy, w, h, size) => {
    const { data, width, height } = frame();
    if (patch.length !== 4 * size * size) patch = new Uint8ClampedArray(4 * size * size).fill(255);
    const points = clamp(Math.round(Math.max(w, h) / size), 1, MOST_POINTS);
    const [stepX, stepY] = [w / size / points, h / size / points];
    const middle = toFrame({ x: cx, y: cy });
    for (let i = 0; i < size * size; i++) {
      const left = (i % size) * points - (size * points - 1) / 2;
      const top = Math.floor(i / size) * points - (size * points - 1) / 2;
      let r = 0;
      let g = 0;
      let b = 0;
      for (let point = 0; point < points * points; point++) {
        const u = (left + (point % points)) * stepX;
        const v = (top + Math.floor(point / points)) * stepY;
        // Between the middles of four pixels.
        const x = clamp(middle.x + u * cos - v * sin - 0.5, 0, width - 1);
        const y = clamp(middle.y + u * sin + v * cos - 0.5, 0, height - 1);
        const column = Math.min(width - 2, Math.floor(x));
        const row = Math.min(height - 2, Math.floor(y));
        const fx = x - column;
        const fy = y - row;
        const above = 4 * (row * width + column);
        const below = above + 4 * width;
        const wa = (1 - fx) * (1 - fy);
        const wb = fx * (1 - fy);
        const wc = (1 - fx) * fy;
        const wd = fx * fy;
        r += wa * data[above] + wb * data[above + 4] + wc * data[below] + wd * data[below + 4];
        g += wa * data[above + 1] + wb * data[above + 5] + wc * data[below + 1] + wd * data[below + 5];
        b += wa * data[above + 2] + wb * data[above + 6] + wc * data[below + 2] + wd * data[below + 6];
      }
      patch[4 * i] = r / points / points;
      patch[4 * i + 1] = g / points / points;
      patch[4 * i + 2] = b / points / points;
    }
    return patch;
  };
}
