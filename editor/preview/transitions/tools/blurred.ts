// Blurs a whole frame without letting its edges fade into the background.
import { surfScale } from '../../../base/surface';
import { softened } from '../../blur/soft-picture';
import type { LookFrame } from '../look';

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
  const shown = { picture, sw: picture.width, sh: picture.height, dw: W, dh: H };
  const goesOn = { left: !softSides, right: !softSides, top: true, bottom: true };
  const [soft] = softened(g, shown, `blur(${radius}px)`, surfScale(g), goesOn, { finest });
  g.drawImage(soft.picture, (W - soft.dw) / 2, (H - soft.dh) / 2, soft.dw, soft.dh);
}
