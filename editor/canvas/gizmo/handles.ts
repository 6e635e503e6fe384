// Where the handles of the selected clip are, and which one lies under the mouse.
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { ClipBox } from '../../preview/kinds';
import { fromBox, isInside, toBox } from '../boxes/geometry';
import { primaryAt } from '../boxes/hits';
import type { Hit, Point } from '../types';
import { screenPx } from '../view';

// In pixels of the screen.
/** From the upper edge to the knob that turns the clip. */
const KNOB_DISTANCE = 18;
const REACH = 9;
/** From the frame's border, so that a handle there is seen whole. */
const MARGIN = 6;

/** Of the shorter side: the middle of a small box stays free for moving it. */
const INNER_ROOM = 1 / 4;

export interface Handles {
  /** Turns the clip. */
  knob: Point;
  /** Scale it. */
  corners: Point[];
  /** Left and right, and top and bottom, stretch it along its own axes. */
  sides: Record<'x' | 'y', [Point, Point]>;
}

/** Beyond the frame they couldn't be seen, so they wait at its border. */
export function handlesOf(box: ClipBox, px = screenPx()): Handles {
  const { w: W, h: H } = S.canvasSize();
  const margin = MARGIN * px;
  const [w, h] = [box.w / 2, box.h / 2];
  const at = (x: number, y: number): Point => {
    const point = fromBox(box, { x, y });
    return { x: U.clamp(point.x, margin, W - margin), y: U.clamp(point.y, margin, H - margin) };
  };
  const top = at(0, -h);
  return {
    knob: _rotHandlePos(box, top, at, KNOB_DISTANCE * px),
    corners: [at(-w, -h), at(w, -h), at(-w, h), at(w, h)],
    sides: { x: [at(-w, 0), at(w, 0)], y: [top, at(0, h)] },
  };
}

/** Above the upper edge, or below it where the frame ends. */
function _rotHandlePos(
  box: ClipBox,
  top: Point,
  at: (x: number, y: number) => Point,
  distance: number,
): Point {
  const above = fromBox(box, { x: 0, y: -box.h / 2 - distance });
  const knob = at(0, -box.h / 2 - distance);
  if (knob.x === above.x && knob.y === above.y) return knob;
  const { x, y } = toBox(box, top);
  return at(x, y + distance);
}

/** How large a handle may be within the box. */
export const roomIn = ({ w, h }: ClipBox): number => Math.min(w, h) * INNER_ROOM;

export type HandleKind = 'rotate' | 'scale' | 'x' | 'y';

/** Only the clip that was selected first has handles; a background, which always fills the frame, has none. */
export function handleAt(point: Point, time: number): { hit: Hit; kind: HandleKind } | null {
  const hit = primaryAt(time);
  if (!hit || hit.clip.type === 'bg') return null;
  const px = screenPx();
  const reach = isInside(hit.box, point) ? Math.min(REACH * px, roomIn(hit.box)) : REACH * px;
  const isNear = ({ x, y }: Point): boolean => Math.hypot(point.x - x, point.y - y) <= reach;
  const { knob, corners, sides } = handlesOf(hit.box, px);
  if (isNear(knob)) return { hit, kind: 'rotate' };
  if (corners.some(isNear)) return { hit, kind: 'scale' };
  const axis = (['x', 'y'] as const).find((side) => sides[side].some(isNear));
  return axis ? { hit, kind: axis } : null;
}
