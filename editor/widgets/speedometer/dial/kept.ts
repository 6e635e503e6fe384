// Keeps pictures of what stands still on a dial: its face, ticks and numbers cost more than the rest of a frame.
import type { Ctx } from '../../../preview/types';
import { drawStill } from '../../core/still';
import type { Dial } from './dial';

/** In radii; the ground casts the shadow. */
const REACH = { ground: 1.5, print: 1.1, glass: 1 };

/** Draws one layer of the dial; the surface counts in px. */
export function drawKept(g: Ctx, dial: Dial, layer: keyof typeof REACH, draw: (g: Ctx) => void): void {
  const reach = REACH[layer] * dial.R;
  drawStill(g, dial.options, { part: layer, key: dial.key, x: reach, y: reach }, draw);
}
