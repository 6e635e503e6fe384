// Draws the project at any time onto a surface.
import { state } from './state';

/** `time` in seconds of the timeline. */
export function renderFrame(_time: number, ctx: CanvasRenderingContext2D = state.ctx): void {
  ctx.save();
  ctx.resetTransform();
  ctx.fillStyle = '#000';
  ctx.fillRect(0, 0, ctx.canvas.width, ctx.canvas.height);
  ctx.restore();
  // not built yet: the clips
}
