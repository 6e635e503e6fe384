// What many looks do with the clips that they draw: move, turn, cut out and cover.
import { surfScale } from '../../base/surface';
import type { Ctx } from '../types';
import type { LookFrame } from './look';

/** Moved by whole surface pixels: many times faster, and what lies side by side shows no seam. */
export function shifted(g: Ctx, x: number, y: number, draw: () => void): void {
  const unit = surfScale(g);
  g.save();
  g.translate(Math.round(x * unit) / unit, Math.round(y * unit) / unit);
  draw();
  g.restore();
}

/** Scaled and turned about the frame's centre; the angle in radians, clockwise. */
export function aboutCentre(
  { g, W, H }: Pick<LookFrame, 'g' | 'W' | 'H'>,
  scale: number,
  angle: number,
  draw: () => void,
): void {
  g.save();
  g.translate(W / 2, H / 2);
  g.rotate(angle);
  g.scale(scale, scale);
  g.translate(-W / 2, -H / 2);
  draw();
  g.restore();
}

/** Draws only inside the outline that `trace` adds to the surface's path. */
export function clippedTo(g: Ctx, trace: () => void, draw: () => void): void {
  g.save();
  g.beginPath();
  trace();
  g.clip();
  draw();
  g.restore();
}

export function fillFrame({ g, W, H }: LookFrame, paint: string | CanvasGradient, alpha = 1): void {
  g.save();
  g.globalAlpha = alpha;
  g.fillStyle = paint;
  g.fillRect(0, 0, W, H);
  g.restore();
}
