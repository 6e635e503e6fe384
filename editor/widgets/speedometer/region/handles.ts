// The frame around the digits on the picture: where the mouse takes it, and how it follows.
import { radians } from '../../../base/values/numbers';
import { isInside, toBox } from '../../../canvas/boxes/geometry';
import { REACH, roomIn } from '../../../canvas/gizmo/handles';
import type { Point } from '../../../canvas/types';
import type { ClipBox } from '../../../preview/kinds';

/** The sides that follow the mouse, left or top -1, right or bottom 1; none of them: the whole frame. */
export interface RegionHit {
  sx: number;
  sy: number;
}

/** `px` is a pixel of the screen in project pixels. */
export function _regionHitBox(box: ClipBox, point: Point, px: number): RegionHit | null {
  const { x, y } = toBox(box, point);
  const isIn = isInside(box, point);
  // The middle of a small frame stays free for moving it.
  const reach = isIn ? Math.min(REACH * px, roomIn(box)) : REACH * px;
  const side = (at: number, half: number): number =>
    Math.abs(Math.abs(at) - half) <= reach ? Math.sign(at) || 1 : 0;
  const hit = { sx: side(x, box.w / 2), sy: side(y, box.h / 2) };
  const isOnFrame =
    (hit.sx !== 0 && hit.sy !== 0) ||
    (hit.sx !== 0 && Math.abs(y) <= box.h / 2) ||
    (hit.sy !== 0 && Math.abs(x) <= box.w / 2);
  return isOnFrame || isIn ? hit : null;
}

export function cursorOf({ sx, sy }: RegionHit, { rot }: ClipBox): string {
  if (sx === 0 && sy === 0) return 'move';
  if (sx !== 0 && sy !== 0) return sx === sy ? 'nwse-resize' : 'nesw-resize';
  const degrees = ((rot % 180) + 180) % 180;
  const isTurned = degrees > 45 && degrees < 135;
  return (sx !== 0) === isTurned ? 'ns-resize' : 'ew-resize';
}

/** The sides that aren't dragged stay; neither becomes shorter than `minPx`. */
export function _dragBox(
  box: ClipBox,
  { sx, sy }: RegionHit,
  from: Point,
  to: Point,
  minPx: number,
): ClipBox {
  if (sx === 0 && sy === 0) return { ...box, cx: box.cx + to.x - from.x, cy: box.cy + to.y - from.y };
  const mouse = toBox(box, to);
  const stretched = (side: number, length: number, at: number): [length: number, shift: number] => {
    if (side === 0) return [length, 0];
    const fixed = (-side * length) / 2;
    const longer = Math.max(minPx, (at - fixed) * side);
    return [longer, fixed + (side * longer) / 2];
  };
  const [w, x] = stretched(sx, box.w, mouse.x);
  const [h, y] = stretched(sy, box.h, mouse.y);
  const angle = radians(box.rot);
  const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
  return { ...box, w, h, cx: box.cx + x * cos - y * sin, cy: box.cy + x * sin + y * cos };
}
