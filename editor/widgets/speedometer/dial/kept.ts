// Keeps pictures of what stands still on a dial: its face, ticks and numbers cost more than the rest of a frame.
import { surfScale } from '../../../base/surface';
import type { Ctx } from '../../../preview/types';
import { rasterOf } from '../../../text/raster-cache';
import type { Dial } from './dial';

/** In radii; the ground casts the shadow. */
const REACH = { ground: 1.5, print: 1.1, glass: 1 };

/** Draws one layer of the dial; the surface counts in px. */
export function drawKept(g: Ctx, dial: Dial, layer: keyof typeof REACH, draw: (g: Ctx) => void): void {
  const { clip, rest } = dial.options;
  if (!clip) return draw(g);
  const scale = rest ? Math.max(rest.scaleX, rest.scaleY) : surfScale(g);
  const half = Math.ceil(REACH[layer] * dial.R * scale);
  const { picture } = rasterOf(`${clip.id}|${layer}`, `${scale}|${dial.key}`, () => ({
    w: 2 * half,
    h: 2 * half,
    margin: 0,
    draw(surface) {
      surface.translate(half, half);
      surface.scale(scale, scale);
      draw(surface);
    },
  }));
  g.save();
  g.scale(1 / scale, 1 / scale);
  g.drawImage(picture as HTMLCanvasElement, -half, -half);
  g.restore();
}
