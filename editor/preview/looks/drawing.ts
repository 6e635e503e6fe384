// What many looks do with the clips that they draw: move, turn, cut out and cover.
import type { Ctx } from '../types';
import type { LookFrame } from './look';

export function shifted(g: Ctx, x: number, y: number, draw: () => void): void {
  g.save();
  g.translate(x, y);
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
