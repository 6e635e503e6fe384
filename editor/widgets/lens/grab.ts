// Takes the picture that lies below a magnifier, and enlarges it.
import { workBuffer } from '../../base/surface';
import { pictureBelow } from '../../preview/masks/picture-below';
import type { Ctx } from '../../preview/types';
import type { LensShape } from './settings';

/** An upright box around the lens on the surface: turning the lens doesn't turn what is seen in it. */
export interface LensShot {
  img: HTMLCanvasElement;
  x: number;
  y: number;
  w: number;
  h: number;
}

const LARGEST = 4096;

const buffer = workBuffer();

interface Point {
  x: number;
  y: number;
}

/** `target` is the middle of what is enlarged, from that of the lens. Black lies beyond the frame. */
export function grab(g: Ctx, { hx, hy }: LensShape, zoom: number, target: Point = { x: 0, y: 0 }): LensShot {
  const toSurface = g.getTransform();
  const { a, b, c, d } = toSurface;
  const [w, h] = [2 * (Math.abs(a * hx) + Math.abs(c * hy)), 2 * (Math.abs(b * hx) + Math.abs(d * hy))];
  const [middle, seen] = [{ x: 0, y: 0 }, target].map((point) => toSurface.transformPoint(point));
  const from = { x: seen.x - w / zoom / 2, y: seen.y - h / zoom / 2 };
  const area = { x: Math.floor(from.x), y: Math.floor(from.y), w: 0, h: 0 };
  area.w = Math.ceil(from.x + w / zoom) - area.x;
  area.h = Math.ceil(from.y + h / zoom) - area.y;
  const below = pictureBelow(g, area);

  const shot = buffer(Math.min(LARGEST, Math.ceil(w)), Math.min(LARGEST, Math.ceil(h)));
  const { canvas } = shot;
  const [sx, sy] = [(canvas.width * zoom) / w, (canvas.height * zoom) / h];
  shot.fillRect(0, 0, canvas.width, canvas.height);
  shot.imageSmoothingQuality = 'high';
  shot.drawImage(below, (area.x - from.x) * sx, (area.y - from.y) * sy, area.w * sx, area.h * sy);
  return { img: canvas, x: middle.x - w / 2, y: middle.y - h / 2, w, h };
}
