// Takes the picture that lies below a magnifier, and tells where it goes enlarged.
import { pictureBelow } from '../../preview/masks/picture-below';
import type { Ctx } from '../../preview/types';
import type { LensShape } from './settings';

/** On the surface, whatever the lens's own transform: turning the lens doesn't turn what is seen in it. */
export interface LensShot {
  img: CanvasImageSource;
  x: number;
  y: number;
  w: number;
  h: number;
}

export interface Point {
  x: number;
  y: number;
}

/** `target` is the middle of what is enlarged, from that of the lens. The picture ends with the frame. */
export function grab(g: Ctx, { hx, hy }: LensShape, zoom: number, target: Point = { x: 0, y: 0 }): LensShot {
  const toSurface = g.getTransform();
  const { a, b, c, d } = toSurface;
  const [middle, seen] = [{ x: 0, y: 0 }, target].map((point) => toSurface.transformPoint(point));
  // Half of an upright box that holds all that is seen.
  const [right, bottom] = [Math.abs(a * hx) + Math.abs(c * hy), Math.abs(b * hx) + Math.abs(d * hy)];
  const [x, y] = [Math.floor(seen.x - right / zoom), Math.floor(seen.y - bottom / zoom)];
  const w = Math.ceil(seen.x + right / zoom) - x;
  const h = Math.ceil(seen.y + bottom / zoom) - y;
  return {
    img: pictureBelow(g, { x, y, w, h }),
    x: middle.x + (x - seen.x) * zoom,
    y: middle.y + (y - seen.y) * zoom,
    w: w * zoom,
    h: h * zoom,
  };
}
