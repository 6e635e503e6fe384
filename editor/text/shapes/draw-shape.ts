// Draws a figure with its fill and outline.
import { radians } from '../../base/values/numbers';
import { rgba } from '../../base/values/colours';
import type { ShapeData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import type { RasterPlan } from '../raster-cache';
import { outlineOf } from './figures';
import { defaults } from './list';
import { boxOf, lineIn, numberOf, type Box } from './record';

/** Pixels of the box's longer side. */
const LENGTH = 1000;

/**
 * No figure has an empty id, so this yields the general defaults: a box of 480 by 480, the first
 * colour and 135 degrees.
 */
const { c1: COLOUR, angle: ANGLE, w, h } = defaults('') as Required<ShapeData>;
const MISSING: Box = { w, h };

function fillOf(g: Ctx, { fill, c1, c2, angle }: ShapeData, { w, h }: Box): CanvasGradient | string {
  const first = rgba(c1, 1, COLOUR);
  if (fill !== 'gradient' || !c2) return first;
  // As in style sheets: 0 degrees lead upwards, and the corners have the pure colours.
  const direction = radians(numberOf(angle, ANGLE) - 90);
  const [dx, dy] = [Math.cos(direction), Math.sin(direction)];
  // Half the gradient line's length. In a box of 1000 by 1000 at 135 degrees, dx and dy are 0.707
  // and the reach is 707, so the line runs from (0, 0) to (1000, 1000).
  const reach = (Math.abs(dx) * w + Math.abs(dy) * h) / 2;
  const gradient = g.createLinearGradient(
    w / 2 - dx * reach,
    h / 2 - dy * reach,
    w / 2 + dx * reach,
    h / 2 + dy * reach,
  );
  gradient.addColorStop(0, first);
  gradient.addColorStop(1, rgba(c2, 1, COLOUR));
  return gradient;
}

export function planShape(shape: ShapeData): RasterPlan {
  const box = boxOf(shape, MISSING);
  // A bar of 900 by 160 is scaled by 1.11 to 1000 by 178 pixels; a line of 18 becomes 20, and the
  // margin 22. boxOf keeps both sides at 8 or more, so this never divides by zero.
  const scale = LENGTH / Math.max(box.w, box.h);
  const [w, h] = [Math.round(box.w * scale), Math.round(box.h * scale)];
  const line = lineIn(box, shape.strokeW) * scale;
  return {
    w,
    h,
    margin: Math.ceil(line) + 2,
    draw(g) {
      const outline = outlineOf(shape.kind, w, h);
      g.fillStyle = fillOf(g, shape, { w, h });
      // Even-odd leaves the ring's inner ellipse open. The outline follows afterwards, so that its
      // inner half covers the fill.
      g.fill(outline, 'evenodd');
      if (!line || !shape.stroke) return;
      g.strokeStyle = rgba(shape.stroke);
      g.lineWidth = line;
      g.lineJoin = 'round';
      g.stroke(outline);
    },
  };
}
