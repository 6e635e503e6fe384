// The row of blocks before its camera: how large everything is, and where it's seen on the card.
import { clamp, radians } from '../../../base/values/numbers';
import { project, sidesOf, turned, type Point, type Point3 } from '../../core/space/solid';
import type { ChartSettings } from '../settings';

/** Share of the row that the room of a single block may fill. */
const WIDEST = 0.3;

/** Lengths are shares of the row's; the floor lies at 0. */
export interface Scene {
  /** The room of a block, its width and depth, and the height of the largest. */
  slot: number;
  width: number;
  depth: number;
  height: number;
  distance: number;
  /** To the side of the row that the camera sees: 1 is the front. */
  side: number;
  /** How far the row is seen from its side, 0 to 1, and not from its end. */
  breadth: number;
  /** px between the farthest two blocks. */
  pitch: number;
  /** Before the camera. */
  turn(point: Point3): Point3;
  /** On the card, of a point that is turned already. */
  show(point: Point3): Point;
  at(point: Point3): Point;
}

/** The height is that of the largest block at any time: nothing zooms while the blocks grow. */
export function sceneOf(
  w: ChartSettings,
  places: number,
  box: { x: number; y: number; w: number; h: number },
): Scene {
  const yaw = radians(w.yaw + (w._orbit ?? 0));
  const tilt = radians(clamp(w.tiltX, -10, 70));
  const distance = clamp(w.persp, 1.2, 20);
  const slot = 1 / places;
  const widest = Math.min(slot, WIDEST);
  const depth = widest * clamp(w.depth, 0.1, 2);
  // They fill wide cards as well as upright ones.
  const height = clamp((0.7 * box.h) / box.w, 0.24, 1.2) * clamp(w.height3d, 0.2, 3);
  const turn = (point: Point3): Point3 => turned(point, yaw, tilt);
  const seen = (point: Point3): Point => project(turn(point), distance);
  const corners = Object.values(sidesOf([-0.5, 0.5], [0, height], [-depth, depth]))
    .flat()
    .map(seen);
  const [xs, ys] = [corners.map(([x]) => x), corners.map(([, y]) => y)];
  const [left, right, top, bottom] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
  const scale = 0.96 * Math.min(box.w / (right - left), box.h / (bottom - top));
  const originX = box.x + box.w / 2 - ((left + right) / 2) * scale;
  const originY = box.y + box.h / 2 - ((top + bottom) / 2) * scale;
  function show(point: Point3): Point {
    const [x, y] = project(point, distance);
    return [originX + x * scale, originY + y * scale];
  }
  const at = (point: Point3): Point => show(turn(point));
  const across = (x: number): number => Math.abs(at([x + slot, 0, depth])[0] - at([x, 0, depth])[0]);
  return {
    slot,
    pitch: Math.min(across(-0.5), across(0.5 - slot)),
    width: widest * clamp(w.barThick, 0.2, 0.95),
    depth,
    height,
    distance,
    side: Math.sign(Math.cos(yaw)) || 1,
    breadth: Math.abs(Math.cos(yaw)),
    turn,
    show,
    at,
  };
}
