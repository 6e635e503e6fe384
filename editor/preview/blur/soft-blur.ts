// Blurs that cost little: a blurred picture holds no detail, so it is blurred with few pixels and drawn enlarged.
import { workBuffer } from '../../base/surface';
import type { Ctx } from '../types';
import { inPieces } from './pieces';

/** A blur reaches this many radii far. */
export const BLUR_REACH = 3;

/** Pixels of a reduced picture; to blur it by less would show that it was enlarged. */
export const FINEST_RADIUS = 2.5;

/**
 * How many times smaller a picture may be while it is blurred; what rushes by may be blurred by less than `finest`.
 * It doubles: while a blur grows, its work surfaces keep their sizes.
 */
export const reduction = (radius: number, finest = FINEST_RADIUS): number =>
  2 ** Math.max(0, Math.floor(Math.log2(radius / finest)));

const original = workBuffer();

/** Blurs what is on the surface; `radius` is the standard deviation in surface pixels. */
export function blurSurface(g: Ctx, radius: number): void {
  const { width, height } = g.canvas;
  const sharp = original(width, height);
  sharp.drawImage(g.canvas, 0, 0);
  g.save();
  g.resetTransform();
  g.clearRect(0, 0, width, height);
  g.filter = `blur(${radius.toFixed(2)}px)`;
  inPieces(g, () => g.drawImage(sharp.canvas, 0, 0));
  g.restore();
}
