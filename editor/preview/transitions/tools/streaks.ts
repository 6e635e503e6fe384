// The streaks of a picture that rushes at the viewer.
import { workBuffer } from '../../../base/surface';
import { aboutCentre } from './drawing';
import type { LookFrame } from '../look';

/** Streaks are soft, so they are put together with this many times fewer pixels across. */
const REDUCTION = 2.5;

const buffer = workBuffer();

/** Draws the whole frame's picture with `count` copies over it, each larger by one more `growth`. */
export function drawRushing(
  { g, W, H }: LookFrame,
  picture: HTMLCanvasElement,
  count: number,
  growth: number,
  alpha: number,
): void {
  g.drawImage(picture, 0, 0, W, H);
  if (growth === 0) return;
  const layer = buffer(picture.width / REDUCTION, picture.height / REDUCTION);
  const { canvas } = layer;
  layer.scale(canvas.width / W, canvas.height / H);
  layer.globalAlpha = alpha;
  for (let j = 1; j <= count; j++) {
    aboutCentre({ g: layer, W, H }, 1 + growth * j, 0, () => layer.drawImage(picture, 0, 0, W, H));
  }
  g.drawImage(canvas, 0, 0, W, H);
}
