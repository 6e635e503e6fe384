// Where the handles of the selected clip are, and which one lies under the mouse.
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { ClipBox } from '../../preview/kinds';
import { isInside } from '../boxes/geometry';
import { handledAt } from '../boxes/hits';
import type { Hit, Point } from '../types';
import { screenPx } from '../view';

// In pixels of the screen.
/** From the upper edge to the knob that turns the clip. */
const KNOB_DISTANCE = 18;
export const REACH = 9;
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
  sides: Record<'x' | 'y', Point[]>;
}

export const handlesOf = ({ cx, cy, w, h, rot }: ClipBox, px = screenPx()): Handles =>
  handlesIn(new DOMMatrix().translate(cx, cy).rotate(rot), w, h, px);

/**
 * Of a box around the origin that `toFrame` places in the frame. Beyond the frame they couldn't be seen, so they wait
 * at its border.
 */
export function handlesIn(toFrame: DOMMatrix, w: number, h: number, px: number): Handles {
  const { w: W, h: H } = S.canvasSize();
  const margin = MARGIN * px;
  const at = (x: number, y: number): Point => {
    const point = toFrame.transformPoint({ x, y });
    return { x: U.clamp(point.x, margin, W - margin), y: U.clamp(point.y, margin, H - margin) };
  };
  const [right, bottom] = [w / 2, h / 2];
  const top = at(0, -bottom);
  return {
    knob: _rotHandlePos(toFrame, bottom, top, at, KNOB_DISTANCE * px),
    corners: [at(-right, -bottom), at(right, -bottom), at(-right, bottom), at(right, bottom)],
    sides: { x: [at(-right, 0), at(right, 0)], y: [top, at(0, bottom)] },
  };
}

/** Above the upper edge, or below it where the frame ends. */
function _rotHandlePos(
  toFrame: DOMMatrix,
  bottom: number,
  top: Point,
  at: (x: number, y: number) => Point,
  distance: number,
): Point {
  const away = distance / Math.hypot(toFrame.c, toFrame.d);
  const above = toFrame.transformPoint({ x: 0, y: -bottom - away });
  const knob = at(0, -bottom - away);
  if (knob.x === above.x && knob.y === above.y) return knob;
  const { x, y } = toFrame.inverse().transformPoint(top);
  return at(x, y + away);
}

/** How large a handle may be within the box. */
export const roomIn = ({ w, h }: Pick<ClipBox, 'w' | 'h'>): number => Math.min(w, h) * INNER_ROOM;

export type HandleKind = 'rotate' | 'scale' | 'x' | 'y';

export function kindAt({ knob, corners, sides }: Handles, point: Point, reach: number): HandleKind | null {
  const isNear = ({ x, y }: Point): boolean => Math.hypot(point.x - x, point.y - y) <= reach;
  if (isNear(knob)) return 'rotate';
  if (corners.some(isNear)) return 'scale';
  return (['x', 'y'] as const).find((side) => sides[side].some(isNear)) ?? null;
}

export function handleAt(point: Point, time: number): { hit: Hit; kind: HandleKind } | null {
  const hit = handledAt(time);
  if (!hit) return null;
  const px = screenPx();
  const reach = isInside(hit.box, point) ? Math.min(REACH * px, roomIn(hit.box)) : REACH * px;
  const kind = kindAt(handlesOf(hit.box, px), point, reach);
  return kind && { hit, kind };
}
