// Pictures on the bodies of bars.
import { workBuffer } from '../../../base/surface';
import { sizeOf } from '../../../preview/clip/drawable';
import type { Ctx, Drawable } from '../../../preview/types';
import { lastFew } from '../../core/last-few';
import { drawQuads, type TexturedQuad, textureLength } from '../../core/space/perspective';
import type { ChartSettings } from '../settings';
import { placeImg } from './pictures';

type Fit = Pick<ChartSettings, 'imgFit' | 'imgAlign'>;

const surface = workBuffer({ willReadFrequently: true });

const MOST_TEXTURES = 40;

const textureOf = lastFew(
  MOST_TEXTURES,
  (picture: Drawable, fit: Fit, width: number, height: number, isVertical: boolean): ImageData => {
    const g = surface(width, height);
    const { w, h } = sizeOf(picture);
    const { dx, dy, dw, dh } = placeImg(fit, w, h, width, height, isVertical);
    g.imageSmoothingQuality = 'high';
    g.drawImage(picture, dx, dy, dw, dh);
    return g.getImageData(0, 0, width, height);
  },
  (picture, { imgFit, imgAlign }, ...rest) => [picture, imgFit, imgAlign, ...rest],
);

/**
 * Draws a picture over faces that together are `width` wide and `height` high before perspective shortens them: so it stays
 * where it is while the camera moves. `px` is the length of their longer side on the surface.
 */
export function texQuads(
  g: Ctx,
  fit: Fit,
  picture: Drawable,
  { width, height, px }: { width: number; height: number; px: number },
  quads: Omit<TexturedQuad, 'texture'>[],
  isVertical: boolean,
): void {
  const scale = textureLength(g, px) / Math.max(width, height);
  const [tw, th] = [width, height].map((side) => Math.max(2, Math.round(side * scale)));
  const texture = textureOf(picture, fit, tw, th, isVertical);
  drawQuads(
    g,
    quads.map((quad) => ({ ...quad, texture })),
  );
}
