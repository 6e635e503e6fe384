// Where the handles of the selected clip are, and which one lies under the mouse.
import { clamp } from '../../base/values/numbers';
import { S } from '../../model/s';
import type { ClipBox } from '../../preview/kinds';
import { isInside } from '../boxes/geometry';
import { handledAt } from '../boxes/hits';
import type { Hit, Point } from '../types';
import { screenPx } from '../view';

// In pixels of the screen.
/** From the edge that it hangs on to the knob that turns the clip. */
const KNOB_DISTANCE = 18;
export const REACH = 9;
/** From the frame's border, so that a handle there is seen whole. */
const MARGIN = 6;

/** Of the shorter side: the middle of a small box stays free for moving it. */
const INNER_ROOM = 1 / 4;

export interface Handles {
  /** Turns the clip. */
  knob: Point;
  /** The handle of an edge that the knob hangs on. */
  stem: Point;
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
    return { x: clamp(point.x, margin, W - margin), y: clamp(point.y, margin, H - margin) };
  };
  const [right, bottom] = [w / 2, h / 2];
  const sides: Handles['sides'] = { x: [at(-right, 0), at(right, 0)], y: [at(0, -bottom), at(0, bottom)] };
  return {
    ..._rotHandlePos(toFrame, w, h, sides, at, KNOB_DISTANCE * px),
    corners: [at(-right, -bottom), at(right, -bottom), at(-right, bottom), at(right, bottom)],
    sides,
  };
}

/**
 * Above the box, else below or beside it: who takes a low box by its middle wants to move it. Inside, below the upper
 * edge, only where the frame leaves no room around.
 */
function _rotHandlePos(
  toFrame: DOMMatrix,
  w: number,
  h: number,
  { x: [left, right], y: [top, bottom] }: Handles['sides'],
  at: (x: number, y: number) => Point,
  distance: number,
): Pick<Handles, 'knob' | 'stem'> {
  const beside = w / 2 + distance / Math.hypot(toFrame.a, toFrame.b);
  const away = distance / Math.hypot(toFrame.c, toFrame.d);
  const below = h / 2 + away;
  for (const [x, y, stem] of [
    [0, -below, top],
    [0, below, bottom],
    [beside, 0, right],
    [-beside, 0, left],
  ] as const) {
    const wanted = toFrame.transformPoint({ x, y });
    const knob = at(x, y);
    if (knob.x === wanted.x && knob.y === wanted.y) return { knob, stem };
  }
  const { x, y } = toFrame.inverse().transformPoint(top);
  return { knob: at(x, y + away), stem: top };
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
