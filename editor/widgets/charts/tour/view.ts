// The row of bars before the flying camera. Along the row runs x, up a bar y, and towards the viewer z.
import { clamp, radians } from '../../../base/values/numbers';
import { type Point, type Point3, project, turned } from '../../core/space/solid';
import type { ChartSettings } from '../settings';
import type { CameraPose } from './flight';
import { poz, type TourPlan } from './plan';

export interface View {
  /** Before the camera. */
  place(point: Point3): Point3;
  /** On the card; of a point that is placed already. */
  show(placed: Point3): Point;
  at(point: Point3): Point;
  /** How far from the camera. */
  depth(point: Point3): number;
  /** px of one unit there. */
  scale(point: Point3): number;
  /** Between the camera and what it looks at. */
  dist: number;
}

/** px that a unit has one unit away, as a share of the card's height. */
export const FOCAL = 0.95;

/** `isMirrored`: as the floor shows it. */
export function viewOf(
  w: ChartSettings,
  { n }: TourPlan,
  { x, y, dist, yaw }: CameraPose,
  CH: number,
  isMirrored = false,
): View {
  const focal = FOCAL * CH;
  const isFlat = w.tourForm === 'flat';
  const turn = isFlat ? 0 : radians(yaw);
  const tilt = isFlat ? 0 : radians(clamp(w.tiltX, -10, 60));
  const isLying = poz(w);
  function place([px, py, pz]: Point3): Point3 {
    const [worldX, worldY] = isLying ? [py, n - 0.5 - px] : [px, py];
    return turned([worldX - x, (isMirrored ? -worldY : worldY) - y, pz], turn, tilt);
  }
  const show = (placed: Point3): Point => project(placed, dist, focal);
  const depth = (point: Point3): number => dist - place(point)[2];
  return {
    place,
    show,
    at: (point) => show(place(point)),
    depth,
    scale: (point) => focal / depth(point),
    dist,
  };
}
