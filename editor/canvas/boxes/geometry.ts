// Points and bounds of boxes that are turned about their middle.
import { radians } from '../../base/values/numbers';
import type { ClipBox } from '../../preview/kinds';
import type { Bounds, Point } from '../types';

function turn({ x, y }: Point, degrees: number): Point {
  const angle = radians(degrees);
  const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
  return { x: x * cos - y * sin, y: x * sin + y * cos };
}

/** A point as the box sees it: from its middle, along its own sides. */
export const toBox = ({ cx, cy, rot }: ClipBox, { x, y }: Point): Point =>
  turn({ x: x - cx, y: y - cy }, -rot);

/** The border counts as inside. */
export function isInside(box: ClipBox, point: Point): boolean {
  const { x, y } = toBox(box, point);
  return Math.abs(x) <= box.w / 2 && Math.abs(y) <= box.h / 2;
}

export function _aabb({ cx, cy, w, h, rot }: ClipBox): Bounds {
  const angle = radians(rot);
  const [sin, cos] = [Math.abs(Math.sin(angle)), Math.abs(Math.cos(angle))];
  const halfW = (w * cos + h * sin) / 2;
  const halfH = (w * sin + h * cos) / 2;
  return { cx, cy, x1: cx - halfW, x2: cx + halfW, y1: cy - halfH, y2: cy + halfH };
}

/** Width and height that a box takes up when it's turned. */
export function turnedSize(w: number, h: number, rot: number): [w: number, h: number] {
  const { x1, x2, y1, y2 } = _aabb({ cx: 0, cy: 0, w, h, rot });
  return [x2 - x1, y2 - y1];
}
