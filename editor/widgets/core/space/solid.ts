// Solids before a camera: x runs to the right, y upwards, z towards the viewer; angles are in radians.
import { radians } from '../../../base/values/numbers';
import type { Ctx } from '../../../preview/types';

export type Point = readonly [x: number, y: number];
export type Point3 = readonly [x: number, y: number, z: number];

/** A point on the way from one to another. */
export const between = ([ax, ay]: Point, [bx, by]: Point, share = 0.5): Point => [
  ax + (bx - ax) * share,
  ay + (by - ay) * share,
];

/** About the upright axis, then towards the viewer: a positive tilt shows the top. */
export function turned([x, y, z]: Point3, yaw: number, tilt: number): Point3 {
  const across = x * Math.cos(yaw) + z * Math.sin(yaw);
  const depth = z * Math.cos(yaw) - x * Math.sin(yaw);
  return [across, y * Math.cos(tilt) - depth * Math.sin(tilt), y * Math.sin(tilt) + depth * Math.cos(tilt)];
}

/** What comes closer to the camera isn't enlarged any more. */
const CLOSEST = 0.05;

/**
 * Where a turned point is seen by a camera that stands `distance` before the origin. What lies as far away as `focal`
 * keeps its size.
 */
export function project([x, y, z]: Point3, distance: number, focal = distance): Point {
  const scale = focal / Math.max(CLOSEST, distance - z);
  return [x * scale, -y * scale];
}

export type Side = 'front' | 'back' | 'left' | 'right' | 'top' | 'bottom';

/** Upper left, upper right, lower right and lower left, for who stands before that side. */
export type Corners<P = Point3> = readonly [P, P, P, P];

type Stretch = readonly [from: number, to: number];

export function sidesOf([x0, x1]: Stretch, [y0, y1]: Stretch, [z0, z1]: Stretch): Record<Side, Corners> {
  const corners = (...points: Corners): Corners => points;
  return {
    front: corners([x0, y1, z1], [x1, y1, z1], [x1, y0, z1], [x0, y0, z1]),
    back: corners([x1, y1, z0], [x0, y1, z0], [x0, y0, z0], [x1, y0, z0]),
    left: corners([x0, y1, z0], [x0, y1, z1], [x0, y0, z1], [x0, y0, z0]),
    right: corners([x1, y1, z1], [x1, y1, z0], [x1, y0, z0], [x1, y0, z1]),
    top: corners([x0, y1, z0], [x1, y1, z0], [x1, y1, z1], [x0, y1, z1]),
    bottom: corners([x0, y0, z1], [x1, y0, z1], [x1, y0, z0], [x0, y0, z0]),
  };
}

const minus = (a: Point3, b: Point3): Point3 => [a[0] - b[0], a[1] - b[1], a[2] - b[2]];
const dot = (a: Point3, b: Point3): number => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];

function unit(a: Point3): Point3 {
  const length = Math.hypot(...a) || 1;
  return [a[0] / length, a[1] / length, a[2] / length];
}

/** Of a side with these corners, to either side of it. */
function upright([a, b, , d]: Corners): Point3 {
  const [[ux, uy, uz], [vx, vy, vz]] = [minus(b, a), minus(d, a)];
  return unit([uy * vz - uz * vy, uz * vx - ux * vz, ux * vy - uy * vx]);
}

function middleOf(points: readonly Point3[]): Point3 {
  const mean = (axis: 0 | 1 | 2): number => points.reduce((sum, p) => sum + p[axis], 0) / points.length;
  return [mean(0), mean(1), mean(2)];
}

/** From the upper left before the solid, wherever the camera goes. */
const LIGHT = unit([-0.45, 0.75, 0.55]);

/** How much light falls on a turned surface, 0 to 1; null when it faces away from the camera. */
export function lightOn(middle: Point3, normal: Point3, distance: number): number | null {
  return dot(normal, minus([0, 0, distance], middle)) > 0 ? Math.max(0, dot(normal, LIGHT)) : null;
}

interface SeenSide {
  side: Side;
  /** Before the camera. */
  corners: Corners;
  light: number;
}

/** What a camera sees of a block, the farthest first; `place` brings a point of the block before the camera. */
export function seenSides(
  sides: Partial<Record<Side, Corners>>,
  place: (point: Point3) => Point3,
  distance: number,
): SeenSide[] {
  const placed = Object.entries(sides).map(
    ([side, [a, b, c, d]]) => [side as Side, [place(a), place(b), place(c), place(d)]] as const,
  );
  const inside = middleOf(placed.flatMap(([, corners]) => corners));
  const seen = placed.flatMap(([side, corners]) => {
    const middle = middleOf(corners);
    const normal = upright(corners);
    const isOutward = dot(normal, minus(middle, inside)) > 0;
    const outward = isOutward ? normal : minus([0, 0, 0], normal);
    const light = lightOn(middle, outward, distance);
    return light === null ? [] : { side, corners, light, z: middle[2] };
  });
  return seen.sort((a, b) => a.z - b.z);
}

/** How much lighter, or below 0 darker, the colour of a block is on that side. */
export function shadeOf({ side, light }: Pick<SeenSide, 'side' | 'light'>): number {
  const lit = 0.38 + 0.75 * light;
  if (lit < 1) return 0.9 * (lit - 1);
  return 1.5 * (lit - 1) + (side === 'top' ? 0.15 : 0);
}

/** Begins a path with one or more polygons. */
export function polygon(g: Ctx, ...polygons: (readonly Point[])[]): void {
  g.beginPath();
  for (const points of polygons) {
    g.moveTo(...points[0]);
    for (const [x, y] of points) g.lineTo(x, y);
    g.closePath();
  }
}

/**
 * Where a gradient begins and ends that runs over the whole of a face, from its upper left corner: upwards at 0°, to the
 * right at 90°.
 */
export function gradientLine(width: number, height: number, degrees: number): [from: Point, to: Point] {
  const angle = radians(degrees - 90);
  const [x, y] = [Math.cos(angle), Math.sin(angle)];
  const reach = (Math.abs(x) * width + Math.abs(y) * height) / 2;
  return [
    [width / 2 - reach * x, height / 2 - reach * y],
    [width / 2 + reach * x, height / 2 + reach * y],
  ];
}
