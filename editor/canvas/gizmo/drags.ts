// What the handles do: turn the clip, scale it, and stretch it along one of its axes.
import { clamp, toTenths } from '../../base/values/numbers';
import { readProp, ROT_MAX, ROT_MIN, SCALE_MAX, SCALE_MIN, writeProp } from '../../model/prop-access';
import { keyTime } from '../../playback/key-time';
import { toBox } from '../boxes/geometry';
import { drag } from '../drag';
import type { Hit, Point, Press } from '../types';
import { _mousePos } from '../view';
import type { HandleKind } from './handles';

/** A turn snaps to these degrees when it's nearer than so many. */
const RIGHT_ANGLES = 45;
const SNAP_DEGREES = 4;

/** Project pixels: a press nearer to the middle must not make the clip jump. */
const LEAST_DISTANCE = 8;

/** The degrees that follow the mouse: whole turns add up, and right angles hold it. */
export function turning(
  degrees: number,
  from: Point,
  angleAt: (point: Point) => number,
): (to: Point) => number {
  let last = angleAt(from);
  return (point) => {
    const angle = angleAt(point);
    // The shorter way, so that whole turns add up.
    const turned = angle - last;
    degrees += turned - 360 * Math.round(turned / 360);
    last = angle;
    const straight = Math.round(degrees / RIGHT_ANGLES) * RIGHT_ANGLES;
    const snapped = Math.abs(degrees - straight) < SNAP_DEGREES ? straight : degrees;
    return toTenths(clamp(snapped, ROT_MIN, ROT_MAX));
  };
}

/** How many times as far from the middle the mouse is. */
export function growing(from: Point, distanceAt: (point: Point) => number): (to: Point) => number {
  const first = Math.max(LEAST_DISTANCE, distanceAt(from));
  return (point) => distanceAt(point) / first;
}

export const angleOf = ({ x, y }: Point): number => (Math.atan2(y, x) * 180) / Math.PI;

function rotateFrom(press: Press, { clip, box: { cx, cy } }: Hit): void {
  const time = keyTime();
  const angleAt = ({ x, y }: Point): number => angleOf({ x: x - cx, y: y - cy });
  const turn = turning(readProp(clip, 'rotation', time), _mousePos(press), angleAt);
  drag(press, clip, { move: (point) => writeProp(clip, 'rotation', turn(point), time) });
}

/** The value grows as the mouse goes away from the clip's middle. */
function sizeFrom(
  press: Press,
  { clip }: Hit,
  property: 'scale' | 'scaleX' | 'scaleY',
  distanceAt: (point: Point) => number,
): void {
  const time = keyTime();
  const first = readProp(clip, property, time);
  const grow = growing(_mousePos(press), distanceAt);
  drag(press, clip, {
    move: (point) => writeProp(clip, property, clamp(first * grow(point), SCALE_MIN, SCALE_MAX), time),
  });
}

const scaleFrom = (press: Press, hit: Hit): void =>
  sizeFrom(press, hit, 'scale', ({ x, y }) => Math.hypot(x - hit.box.cx, y - hit.box.cy));

const stretchFrom = (press: Press, hit: Hit, axis: 'x' | 'y'): void =>
  sizeFrom(press, hit, axis === 'x' ? 'scaleX' : 'scaleY', (point) => Math.abs(toBox(hit.box, point)[axis]));

/** What each handle does, and the shape that the mouse has over it. */
export const HANDLES: Record<HandleKind, { cursor: string; take(press: Press, hit: Hit): void }> = {
  rotate: { cursor: 'grab', take: rotateFrom },
  scale: { cursor: 'nwse-resize', take: scaleFrom },
  x: { cursor: 'ew-resize', take: (press, hit) => stretchFrom(press, hit, 'x') },
  y: { cursor: 'ns-resize', take: (press, hit) => stretchFrom(press, hit, 'y') },
};
