// Draws what is composed for a clip straight into the frame: where nothing is done to the whole, it needs no surface.
import type { Clip } from '../../model/types';
import { Effects } from '../effects/effects';
import { stagesOf } from '../kinds';
import type { Ctx } from '../types';
import { filterOf, isDrawnOnce } from './paint-clip';
import { enter, placePicture } from './placement';
import type { Shown } from './shown';

/** Something is done to the pixels of its picture, which may take a while. */
export const isChanged = (clip: Clip): boolean => stagesOf(clip).length > 0;

/** But for filters and blending, its picture is drawn once and as it is. */
export const isPlain = (clip: Clip): boolean => isDrawnOnce(clip) && !isChanged(clip);

/**
 * `draw` gets a surface that counts in pixels of a picture of `w` × `h`, and must only lay colours over what is there.
 * False when the clip needs that picture by itself: then nothing is drawn.
 */
export function drawStraight(
  g: Ctx,
  shown: Shown,
  { w, h }: { w: number; h: number },
  draw: (g: Ctx) => void,
): boolean {
  if (!isPlain(shown.clip) || Effects.blendOp(shown.clip.blend)) return false;
  if (shown.alpha < 1 || filterOf(shown) !== 'none') return false;
  const placement = placePicture(shown, { w, h });
  const { a, b, c, d } = placement.matrix;
  // Shadows fall as the surface lies, not as the picture.
  if (b !== 0 || c !== 0 || a <= 0 || d <= 0) return false;
  const { dw, dh } = placement;
  g.save();
  enter(g, placement);
  g.scale(dw / w, dh / h);
  g.translate(-w / 2, -h / 2);
  g.beginPath();
  g.rect(0, 0, w, h);
  g.clip();
  draw(g);
  g.restore();
  return true;
}
