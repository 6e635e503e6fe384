// Where the handles of the selected clip are, and which one lies under the mouse.
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { ClipBox } from '../../preview/kinds';
import { fromBox, isInside, toBox } from '../boxes/geometry';
import { primaryAt } from '../boxes/hits';
import type { Hit, Point } from '../types';
import { screenPx } from '../view';

// In pixels of the screen.
export const CORNER = 4;
export const EDGE = 3.5;
export const KNOB = 6;
/** From the upper edge to the knob that turns the clip. */
const KNOB_DISTANCE = 18;
const REACH = 9;
/** From the frame's border, so that a handle there is seen whole. */
const MARGIN = 6;

/** Of the shorter side: the middle of a small box stays free for moving it. */
const INNER_ROOM = 1 / 4;

/** As parts of half the box's sides from its middle. */
type Spot = readonly [x: -1 | 0 | 1, y: -1 | 0 | 1];

export const CORNERS: readonly Spot[] = [
  [-1, -1],
  [1, -1],
  [-1, 1],
  [1, 1],
];
export const EDGES: readonly Spot[] = [
  [-1, 0],
  [1, 0],
  [0, -1],
  [0, 1],
];

function intoFrame({ x, y }: Point): Point {
  const { w, h } = S.canvasSize();
  const margin = MARGIN * screenPx();
  return { x: U.clamp(x, margin, w - margin), y: U.clamp(y, margin, h - margin) };
}

/** Beyond the frame's border it couldn't be seen, so it waits there. */
export const handleAt = (box: ClipBox, [x, y]: Spot): Point =>
  intoFrame(fromBox(box, { x: (x * box.w) / 2, y: (y * box.h) / 2 }));

/** Above the upper edge, or below it where the frame ends. */
export function _rotHandlePos(box: ClipBox): Point {
  const distance = KNOB_DISTANCE * screenPx();
  const above = fromBox(box, { x: 0, y: -box.h / 2 - distance });
  const shown = intoFrame(above);
  if (shown.x === above.x && shown.y === above.y) return above;
  const edge = handleAt(box, [0, -1]);
  const { x, y } = toBox(box, edge);
  return intoFrame(fromBox(box, { x, y: y + distance }));
}

/** How large a handle may be within the box. */
export const roomIn = ({ w, h }: ClipBox): number => Math.min(w, h) * INNER_ROOM;

function isNear(point: Point, handle: Point, box: ClipBox): boolean {
  const reach = REACH * screenPx();
  const most = isInside(box, point) ? Math.min(reach, roomIn(box)) : reach;
  return Math.hypot(point.x - handle.x, point.y - handle.y) <= most;
}

/** Backgrounds always fill the frame. */
function handledAt(time: number): Hit | null {
  const hit = primaryAt(time);
  return hit?.clip.type === 'bg' ? null : hit;
}

export function _rotateAt(point: Point, time: number): Hit | null {
  const hit = handledAt(time);
  return hit && isNear(point, _rotHandlePos(hit.box), hit.box) ? hit : null;
}

export function _cornerAt(point: Point, time: number): Hit | null {
  const hit = handledAt(time);
  return hit && CORNERS.some((spot) => isNear(point, handleAt(hit.box, spot), hit.box)) ? hit : null;
}

/** `axis`: the box's own axis along which the handle stretches it. */
export function _edgeAt(point: Point, time: number): (Hit & { axis: 'x' | 'y' }) | null {
  const hit = handledAt(time);
  const spot = hit && EDGES.find((spot) => isNear(point, handleAt(hit.box, spot), hit.box));
  return hit && spot ? { ...hit, axis: spot[0] ? 'x' : 'y' } : null;
}
