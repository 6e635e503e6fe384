// Draws filters, shadows and the like piece by piece, ten times faster than at once without a graphics card.
import type { Ctx } from '../types';

/**
 * Surface pixels. The browser draws such things on a fresh layer as large as what is to be painted; layers up to this
 * size and a little margin lie in memory that is used again and again.
 */
const WIDTH = 480;
const HEIGHT = 270;

/** Calls `draw` for each piece of the surface; nothing is painted outside of it. */
export function inPieces(g: Ctx, draw: () => void): void {
  const { width, height } = g.canvas;
  const place = g.getTransform();
  for (let y = 0; y < height; y += HEIGHT) {
    for (let x = 0; x < width; x += WIDTH) {
      g.save();
      g.resetTransform();
      g.beginPath();
      g.rect(x, y, WIDTH, HEIGHT);
      g.clip();
      g.setTransform(place);
      draw();
      g.restore();
    }
  }
}
