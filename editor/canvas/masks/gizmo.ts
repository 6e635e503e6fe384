// The outline of the mask that is edited, its handles, and what lies under the mouse.
import type { Clip } from '../../model/types';
import { traceMask } from '../../preview/masks/masks';
import type { Ctx } from '../../preview/types';
import { YELLOW } from '../gizmo/colours';
import { angleOf } from '../gizmo/drags';
import { type HandleKind, handlesIn, type Handles, kindAt, REACH, roomIn } from '../gizmo/handles';
import { dashedLine, disc, square } from '../gizmo/strokes';
import type { Point } from '../types';
import { screenPx } from '../view';
import { _maskGeom, type MaskGeometry, scalesOf } from './geometry';

// In pixels of the screen.
const HALF = 3.5;
const KNOB = 5;
const CROSS = 4;
const BROWN = '#4a3a00';

/** A band has no sides to the left and right. */
function handlesOf({ mask, shape, w, h }: MaskGeometry, px: number): Handles {
  const handles = handlesIn(shape, w, h, px);
  return mask.type === 'linear' ? { ...handles, corners: [], sides: { ...handles.sides, x: [] } } : handles;
}

/** Of the shape in project pixels. */
function sizeOf({ shape, w, h }: MaskGeometry): { w: number; h: number } {
  const { x, y } = scalesOf(shape);
  // 160 source pixels at a scale of 6 are 960 project pixels.
  return { w: w * x, h: h * y };
}

/** What a press would take. */
export function _maskHit(geometry: MaskGeometry, point: Point): HandleKind | 'inside' | null {
  const px = screenPx();
  const { shape, w, h } = geometry;
  // In the shape's own axes the middle is 0, so half the sides are enough to compare with, however
  // the clip is turned.
  const { x, y } = shape.inverse().transformPoint(point);
  const isInside = Math.abs(x) <= w / 2 && Math.abs(y) <= h / 2;
  // Within the mask the handles reach no further than its size on the canvas leaves room for;
  // outside they keep their full reach.
  const reach = isInside ? Math.min(REACH * px, roomIn(sizeOf(geometry))) : REACH * px;
  // Handles go first, so a press on one that lies over the mask doesn't move it.
  return kindAt(handlesOf(geometry, px), point, reach) ?? (isInside ? 'inside' : null);
}

function line(g: Ctx, from: Point, to: Point): void {
  g.moveTo(from.x, from.y);
  g.lineTo(to.x, to.y);
}

function outline(g: Ctx, { mask, shape, w, h }: MaskGeometry, px: number): void {
  const { a, b, c, d, e, f } = shape;
  g.save();
  // Points are transformed as they are added to the path, and `restore` leaves the path alone. The
  // stroke after it therefore follows the shape, but its width isn't stretched with the clip.
  g.transform(a, b, c, d, e, f);
  g.beginPath();
  traceMask(g, mask, w, h);
  if (mask.type === 'linear') line(g, { x: -w / 2, y: 0 }, { x: w / 2, y: 0 });
  // The line itself is as thin everywhere.
  g.restore();
  dashedLine(g, px, YELLOW);
}

export function _drawMaskGizmo(g: Ctx, clip: Clip, time: number): void {
  const geometry = _maskGeom(clip, time);
  if (!geometry) return;
  const px = screenPx();
  outline(g, geometry, 1.5 * px);
  const { knob, stem, corners, sides } = handlesOf(geometry, px);
  const { a, b, e, f } = geometry.shape;
  // A new path, so that the dashed outline isn't stroked along with the stem and the cross.
  g.beginPath();
  line(g, stem, knob);
  // The shape's origin is the mask's middle, at `e` and `f`. The cross is laid out in project
  // pixels around it and stays upright when the mask turns.
  for (const [x, y] of [
    [CROSS * px, 0],
    [0, CROSS * px],
  ])
    line(g, { x: e - x, y: f - y }, { x: e + x, y: f + y });
  g.lineWidth = px;
  g.strokeStyle = YELLOW;
  g.stroke();
  disc(g, knob, KNOB * px, YELLOW, px, BROWN);
  const half = Math.min(HALF * px, roomIn(sizeOf(geometry)));
  // `a` and `b` are the direction of the shape's x axis, so the squares turn with the mask.
  const turn = angleOf({ x: a, y: b });
  for (const at of [...corners, ...sides.x, ...sides.y]) square(g, at, half, turn, px, [YELLOW, BROWN]);
}
