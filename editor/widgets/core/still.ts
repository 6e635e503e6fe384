// Keeps pictures of what stands still in a widget: a shadow or a face costs more than the rest of a frame.
import { surfScale } from '../../base/surface';
import type { Ctx } from '../../preview/types';
import { rasterOf } from '../../text/raster-cache';
import type { PaintOptions } from './types';

interface Still {
  /** Its name among the pictures of the clip. */
  part: string;
  /** All that it depends on. */
  key: string;
  /** How far it reaches from the origin, in px. */
  x: number;
  y: number;
}

/** Draws something from its picture; the surface that `draw` gets counts in px. */
export function drawStill(
  g: Ctx,
  { clip, rest }: PaintOptions,
  { part, key, x, y }: Still,
  draw: (g: Ctx) => void,
): void {
  if (!clip) return draw(g);
  const scale = rest ? Math.max(rest.scaleX, rest.scaleY) : surfScale(g);
  const [right, bottom] = [x, y].map((reach) => Math.ceil(reach * scale));
  const { picture } = rasterOf(`${clip.id}|${part}`, `${scale}|${key}`, () => ({
    w: 2 * right,
    h: 2 * bottom,
    margin: 0,
    draw(surface) {
      surface.translate(right, bottom);
      surface.scale(scale, scale);
      draw(surface);
    },
  }));
  g.save();
  if (rest?.isStill) toWholePixels(g);
  g.scale(1 / scale, 1 / scale);
  g.drawImage(picture, -right, -bottom);
  g.restore();
}

/** There a picture that doesn't move stays as sharp as it was drawn. */
export function toWholePixels(g: Ctx): void {
  const { a, b, c, d, e, f } = g.getTransform();
  if (b === 0 && c === 0) g.setTransform(a, b, c, d, Math.round(e), Math.round(f));
}
