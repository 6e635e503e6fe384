// A surface for the soft shadows of letters, which need fewer pixels than the letters.
import { workBuffers } from '../../base/surface';
import type { TextData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { setFont } from './layout';

const buffer = workBuffers();

/** Letters are drawn on it as on `g`, but only their shadow shows: they themselves lie beside it. */
export function shadowSurface(g: Ctx, t: TextData, pixel: number): Ctx {
  const { width, height } = g.canvas;
  const soft = buffer(width / pixel, height / pixel);
  const away = 2 * soft.canvas.width;
  soft.setTransform(
    new DOMMatrix()
      .translate(-away, 0)
      .scale(1 / pixel)
      .multiply(g.getTransform()),
  );
  setFont(soft, t);
  soft.shadowOffsetX = away;
  return soft;
}

/** Draws a part of that surface, or all of it, where it belongs on `g`. */
export function drawShadows(
  g: Ctx,
  { canvas }: Ctx,
  pixel: number,
  [x, y, w, h] = [0, 0, canvas.width, canvas.height],
): void {
  g.save();
  g.resetTransform();
  g.drawImage(canvas, x, y, w, h, x * pixel, y * pixel, w * pixel, h * pixel);
  g.restore();
}
