// What many looks do with the clips that they draw: move, turn, cut out and cover.
import { surfScale } from '../../../base/surface';
import type { Ctx } from '../../types';
import type { LookFrame } from '../look';

/** The length in project pixels that is nearest to this one and fills whole surface pixels. */
export function inWholePixels(g: Ctx, length: number): number {
  const unit = surfScale(g);
  return Math.round(length * unit) / unit;
}

/** Moved by whole surface pixels: many times faster, and what lies side by side shows no seam. */
export function shifted(g: Ctx, x: number, y: number, draw: () => void): void {
  g.save();
  g.translate(inWholePixels(g, x), inWholePixels(g, y));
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

/** Project pixels by which pieces overlap, so that no seam shows before they part. */
export const BLEED = 1;

/** A part of a snapshot in its own place, in the units of the frame. */
export function drawPiece(
  { g, part }: LookFrame,
  source: HTMLCanvasElement,
  x: number,
  y: number,
  w: number,
  h: number,
): void {
  g.drawImage(source, ...part(x, y, w + BLEED, h + BLEED), x, y, w + BLEED, h + BLEED);
}
