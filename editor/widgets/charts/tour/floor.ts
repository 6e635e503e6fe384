// The floor on which the bars stand, and their shadows on it.
import type { Ctx } from '../../../preview/types';
import { roundShadow } from '../../core/space/shadow';
import type { Point3 } from '../../core/space/solid';
import type { ChartSettings } from '../settings';
import { thickness } from './body';
import type { TourItem, TourPlan } from './plan';
import type { View } from './view';

/** Of what is drawn from the camera, in units. */
const NEAREST = 0.1;

/** How far the floor goes on before and behind the bars, and beside the row. */
const HALF = 3;
const BESIDE = 2.5;

/** Without what lies behind the camera. */
function drawLine(g: Ctx, view: View, from: Point3, to: Point3): void {
  const [near, far] = [view.place(from), view.place(to)].sort((a, b) => b[2] - a[2]);
  const [behind, length] = [near[2] - (view.dist - NEAREST), near[2] - far[2]];
  if (behind >= length) return;
  const share = Math.max(0, behind / length);
  const start = near.map((v, axis) => v + (far[axis] - v) * share) as [number, number, number];
  g.beginPath();
  g.moveTo(...view.show(start));
  g.lineTo(...view.show(far));
  g.stroke();
}

export function drawFloor(g: Ctx, w: ChartSettings, { n }: TourPlan, view: View, CW: number): void {
  const [first, last] = [-BESIDE, n - 1 + BESIDE];
  g.strokeStyle = 'rgba(255,255,255,0.1)';
  g.lineWidth = Math.max(1, 0.0009 * CW);
  for (let x = first; x <= last; x++) drawLine(g, view, [x, 0, -HALF], [x, 0, HALF]);
  if (w.tourForm === 'flat') {
    g.strokeStyle = 'rgba(255,255,255,0.3)';
    drawLine(g, view, [first, 0, 0], [last, 0, 0]);
    return;
  }
  for (let z = -HALF; z <= HALF; z++) drawLine(g, view, [first, 0, z], [last, 0, z]);
}

/** A round shadow under a bar. */
export function drawShadow(g: Ctx, w: ChartSettings, { x }: TourItem, view: View): void {
  const { width, depth } = thickness(w);
  const [middleX, middleY] = view.at([x, 0, 0]);
  const [sideX, sideY] = view.at([x + 0.75 * width, 0, 0]);
  const [frontX, frontY] = view.at([x, 0, 0.75 * Math.max(0.3, depth)]);
  const side = [sideX - middleX, sideY - middleY] as const;
  const front = [frontX - middleX, frontY - middleY] as const;
  const isNarrow = Math.hypot(...front) < 0.22 * Math.hypot(...side);
  const [downX, downY] = isNarrow ? [-0.22 * side[1], 0.22 * side[0]] : front;
  g.save();
  g.transform(...side, downX, downY, middleX, middleY);
  roundShadow(g, 0.5);
  g.restore();
}
