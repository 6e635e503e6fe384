// Cuts patches out of a frame for the tracker, which sees the marked object upright.
import { clamp } from '../base/values/numbers';
import type { Grab } from './csrt/options';
import { canBeHalved, halve } from './reduce';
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
  /** The frame, and each time half of it, as far as that was needed. */
  let sizes: Frame[] = [];
  return (cx, cy, w, h, size) => {
    if (sizes[0] !== frame()) sizes = [frame()];
    if (patch.length !== 4 * size * size) patch = new Uint8ClampedArray(4 * size * size).fill(255);
    // The smallest with a pixel for each of the patch's: a smaller one would blur it.
    let half = 0;
    for (; Math.min(w, h) / size >= 2 ** (half + 1) && canBeHalved(sizes[half]); half++)
      sizes[half + 1] ??= halve(sizes[half]);
    const { data, width, height } = sizes[half];
    const zoom = 2 ** -half;
    const [across, down] = [(zoom * w) / size, (zoom * h) / size];
    const points = clamp(Math.round(Math.max(across, down)), 1, MOST_POINTS);
    const middle = toFrame({ x: cx, y: cy });
    // Points lie between the middles of four pixels.
    const [midX, midY] = [zoom * middle.x - 0.5, zoom * middle.y - 0.5];
    const [acrossX, acrossY, downX, downY] = [across * cos, across * sin, -down * sin, down * cos];
    // A little less than the last pixel, which so has one beside it.
    const [lastX, lastY] = [width - 1.001, height - 1.001];
    for (let i = 0; i < size * size; i++) {
      const left = (i % size) - size / 2 + 0.5 / points;
      const top = Math.floor(i / size) - size / 2 + 0.5 / points;
      let r = 0;
      let g = 0;
      let b = 0;
      for (let v = top, n = 0; n < points; n++, v += 1 / points) {
        for (let u = left, m = 0; m < points; m++, u += 1 / points) {
          const x = clamp(midX + u * acrossX + v * downX, 0, lastX);
          const y = clamp(midY + u * acrossY + v * downY, 0, lastY);
          const column = Math.floor(x);
          const row = Math.floor(y);
          const fx = x - column;
          const fy = y - row;
          const above = 4 * (row * width + column);
          const below = above + 4 * width;
          const wd = fx * fy;
          const wc = fy - wd;
          const wb = fx - wd;
          const wa = 1 - fx - wc;
          r += wa * data[above] + wb * data[above + 4] + wc * data[below] + wd * data[below + 4];
          g += wa * data[above + 1] + wb * data[above + 5] + wc * data[below + 1] + wd * data[below + 5];
          b += wa * data[above + 2] + wb * data[above + 6] + wc * data[below + 2] + wd * data[below + 6];
        }
      }
      patch[4 * i] = r / points / points;
      patch[4 * i + 1] = g / points / points;
      patch[4 * i + 2] = b / points / points;
    }
    return patch;
  };
}
