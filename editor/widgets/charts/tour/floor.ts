// The floor on which the bars stand, and their shadows on it.
import type { Ctx } from '../../../preview/types';
import type { Point3 } from '../../core/solid';
import type { ChartSettings } from '../settings';
import { thickness } from './body';
import type { TourItem, TourPlan } from './plan';
import type { View } from './view';

/** Of lines from the camera, in units. */
const NEAREST = 0.1;

/** How far the floor goes on before and behind the bars, and beside the row. */
const HALF = 3;
const BESIDE = 2;

export function drawFloor(g: Ctx, w: ChartSettings, { n }: TourPlan, view: View, CW: number): void {
  const line = (from: Point3, to: Point3): void => {
    if (Math.min(view.depth(from), view.depth(to)) < NEAREST) return;
    g.moveTo(...view.at(from));
    g.lineTo(...view.at(to));
  };
  g.beginPath();
  const [first, last] = [-BESIDE - 0.5, n + BESIDE - 1.5];
  for (let x = first; x <= last; x++) for (let z = -HALF; z < HALF; z++) line([x, 0, z], [x, 0, z + 1]);
  if (w.tourForm !== 'flat')
    for (let z = -HALF; z <= HALF; z++) for (let x = first; x < last; x++) line([x, 0, z], [x + 1, 0, z]);
  g.strokeStyle = 'rgba(255,255,255,0.1)';
  g.lineWidth = Math.max(1, 0.0009 * CW);
  g.stroke();
  if (w.tourForm !== 'flat') return;
  g.beginPath();
  line([-BESIDE, 0, 0], [n - 1 + BESIDE, 0, 0]);
  g.strokeStyle = 'rgba(255,255,255,0.3)';
  g.stroke();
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
  const dark = g.createRadialGradient(0, 0, 0, 0, 0, 1);
  dark.addColorStop(0, 'rgba(0,0,0,0.5)');
  dark.addColorStop(1, 'rgba(0,0,0,0)');
  g.fillStyle = dark;
  g.fillRect(-1, -1, 2, 2);
  g.restore();
}
