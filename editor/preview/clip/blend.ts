// Blends a clip's whole layer with what lies below it, once, however many drawings the layer is made of.
import { workBuffers } from '../../base/surface';
import type { Ctx, Pixels } from '../types';

/** Deeper layers are drawn without their blend mode. */
const BLEND_MAX_DEPTH = 4;

/**
 * Draws a layer apart, in the units of `g`, and puts it down once, with the settings of `g`. Beyond `part` there is
 * nothing to see: a filter would work on every pixel.
 */
export function inOneGo(
  g: Ctx,
  buffer: ReturnType<typeof workBuffers>,
  draw: (layer: Ctx) => void,
  part?: Pixels,
): void {
  const layer = buffer(g.canvas.width, g.canvas.height);
  layer.setTransform(g.getTransform());
  draw(layer);
  g.save();
  g.resetTransform();
  if (part) {
    g.beginPath();
    g.rect(...part);
    g.clip();
  }
  g.drawImage(layer.canvas, 0, 0);
  g.restore();
}

const buffers = Array.from({ length: BLEND_MAX_DEPTH }, () => workBuffers());
let depth = 0;

/** `draw` paints the layer on the surface that it is given, in the units of `g`. */
export function _drawBlended(g: Ctx, blend: GlobalCompositeOperation, draw: (layer: Ctx) => void): void {
  const buffer = buffers[depth];
  if (!buffer) {
    draw(g);
    return;
  }
  depth++;
  g.save();
  g.globalAlpha = 1;
  g.filter = 'none';
  g.globalCompositeOperation = blend;
  try {
    inOneGo(g, buffer, draw);
  } finally {
    depth--;
    g.restore();
  }
}
