// Blurs a whole frame without letting its edges fade into the background.
import { surfScale, workBuffer } from '../../../base/surface';
import { BLUR_REACH, blurSurface, reduction } from '../../blur/soft-blur';
import type { LookFrame } from '../look';

const buffer = workBuffer();

/** Pixels; less can't be seen. */
const LEAST_RADIUS = 0.3;

/**
 * Draws a picture of the whole frame; the radius in project pixels.
 * With `softSides` it fades out to the left and right, as one does that rushes by.
 */
export function drawBlurred(
  { g, W, H }: LookFrame,
  picture: HTMLCanvasElement,
  radius: number,
  { softSides = false, finest }: { softSides?: boolean; finest?: number } = {},
): void {
  const unit = surfScale(g);
  if (radius * unit < LEAST_RADIUS) {
    g.drawImage(picture, 0, 0, W, H);
    return;
  }
  const pixel = reduction(radius * unit, finest);
  const w = Math.ceil((W * unit) / pixel);
  const h = Math.ceil((H * unit) / pixel);
  const soft = (radius * unit) / pixel;
  const m = Math.ceil(soft * BLUR_REACH);
  const layer = buffer(w + 2 * m, h + 2 * m);
  // Less would skip pixels, and small lights would flicker.
  layer.imageSmoothingQuality = 'medium';
  const { canvas } = layer;
  layer.drawImage(picture, m, m, w, h);
  if (!softSides) {
    layer.drawImage(canvas, m, m, 1, h, 0, m, m, h);
    layer.drawImage(canvas, m + w - 1, m, 1, h, m + w, m, m, h);
  }
  layer.drawImage(canvas, 0, m, canvas.width, 1, 0, 0, canvas.width, m);
  layer.drawImage(canvas, 0, m + h - 1, canvas.width, 1, 0, m + h, canvas.width, m);
  blurSurface(layer, soft);
  const side = softSides ? m : 0;
  const reach = (side * W) / w;
  g.drawImage(canvas, m - side, m, w + 2 * side, h, -reach, 0, W + 2 * reach, H);
}
