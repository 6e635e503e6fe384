// What the handles do: turn the clip, scale it, and stretch it along one of its axes.
import { U } from '../../base/u';
import { toTenths } from '../../base/values/numbers';
import { readProp, ROT_MAX, ROT_MIN, SCALE_MAX, SCALE_MIN, writeProp } from '../../model/prop-access';
import { editTime } from '../../panels/kit/gesture';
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

function rotateFrom(press: Press, { clip, box: { cx, cy } }: Hit): void {
  const time = editTime();
  const angleAt = ({ x, y }: Point): number => (Math.atan2(y - cy, x - cx) * 180) / Math.PI;
  let last = angleAt(_mousePos(press));
  let rotation = readProp(clip, 'rotation', time);
  drag(press, clip, {
    move(point) {
      const angle = angleAt(point);
      // The shorter way, so that whole turns add up.
      const turned = angle - last;
      rotation += turned - 360 * Math.round(turned / 360);
      last = angle;
      const straight = Math.round(rotation / RIGHT_ANGLES) * RIGHT_ANGLES;
      const snapped = Math.abs(rotation - straight) < SNAP_DEGREES ? straight : rotation;
      writeProp(clip, 'rotation', toTenths(U.clamp(snapped, ROT_MIN, ROT_MAX)), time);
    },
  });
}

/** The value grows as the mouse goes away from the clip's middle. */
function sizeFrom(
  press: Press,
  { clip }: Hit,
  property: 'scale' | 'scaleX' | 'scaleY',
  distanceAt: (point: Point) => number,
): void {
  const time = editTime();
  const first = readProp(clip, property, time);
  const from = Math.max(LEAST_DISTANCE, distanceAt(_mousePos(press)));
  drag(press, clip, {
    move: (point) =>
      writeProp(clip, property, U.clamp((first * distanceAt(point)) / from, SCALE_MIN, SCALE_MAX), time),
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
