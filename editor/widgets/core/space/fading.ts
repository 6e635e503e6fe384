// Draws what a shining floor mirrors.
import { stepped, surfScale, workBuffer } from '../../../base/surface';
import { clamp } from '../../../base/values/numbers';
import type { Ctx } from '../../../preview/types';
import type { Point } from './solid';

const surface = workBuffer();

/** Pixels. */
const LARGEST = 8192;

/** What `draw` draws within the box is seen with that strength at the first point, and no more at the second one. */
export function drawFading(
  g: Ctx,
  { x, y, w, h }: { x: number; y: number; w: number; h: number },
  [from, to]: readonly [Point, Point],
  strength: number,
  draw: (g: Ctx) => void,
): void {
  const scale = clamp(surfScale(g), 0.1, 4);
  const [width, height] = [stepped(w * scale), stepped(h * scale)];
  if (!(Math.min(width, height) > 0 && Math.max(width, height) < LARGEST)) return;
  const mirror = surface(width, height);
  mirror.setTransform(scale, 0, 0, scale, -x * scale, -y * scale);
  draw(mirror);
  const fade = mirror.createLinearGradient(...from, ...to);
  fade.addColorStop(0, '#000');
  fade.addColorStop(1, 'rgba(0,0,0,0)');
  mirror.globalCompositeOperation = 'destination-in';
  mirror.fillStyle = fade;
  mirror.fillRect(x, y, width / scale, height / scale);
  g.save();
  g.globalAlpha *= strength;
  g.drawImage(mirror.canvas, x, y, width / scale, height / scale);
  g.restore();
}
