// Blurs that cost little: a blurred picture holds no detail, so it is blurred with few pixels and drawn enlarged.
import type { Ctx } from '../types';

/** A blur reaches this many radii far. */
export const BLUR_REACH = 3;

/** Pixels; a smaller radius would show that the picture was enlarged. */
const FINEST_RADIUS = 5;

/** How many times smaller a picture may be while it is blurred. What rushes by needs less than `finest`. */
export const reduction = (radius: number, finest = FINEST_RADIUS): number => Math.max(1, radius / finest);

/** Blurs what is on the surface; `radius` is the standard deviation in surface pixels. */
export function blurSurface(g: Ctx, radius: number): void {
  g.save();
  g.resetTransform();
  g.globalCompositeOperation = 'copy';
  g.filter = `blur(${radius.toFixed(2)}px)`;
  g.drawImage(g.canvas, 0, 0);
  g.restore();
}
