// The pictures of categories: as icons, and as the fill of bars.
import { libraryPicture } from '../../../media/library-pictures';
import { UNSAFE_KEYS } from '../../../model/coerce';
import { sizeOf } from '../../../preview/clip/drawable';
import type { Ctx, Drawable } from '../../../preview/types';
import { _rr } from '../../core/parts';
import type { ChartSettings } from '../settings';
import type { Ready } from '../types';

/** Projects drop some names from records. No category begins with a blank, so that such a one can keep them. */
export const pictureKey = (category: string): string =>
  UNSAFE_KEYS.has(category) ? ` ${category}` : category;

export function img({ images }: ChartSettings, d: Ready, k: number): Drawable | null {
  const key = pictureKey(d.cats[k].name);
  const id = Object.hasOwn(images, key) && images[key];
  return id ? libraryPicture(id) : null;
}

type PictureMode = 'icon' | 'fill' | 'off';

export const imgMode = ({ imgMode: mode }: ChartSettings): PictureMode =>
  mode === 'fill' || mode === 'off' ? mode : 'icon';

/** Where a picture of iw × ih lies in a box that runs to the right, or upwards when it's vertical. */
export function placeImg(
  { imgFit, imgAlign }: Pick<ChartSettings, 'imgFit' | 'imgAlign'>,
  iw: number,
  ih: number,
  width: number,
  height: number,
  isVertical: boolean,
): { dx: number; dy: number; dw: number; dh: number } {
  if (imgFit === 'stretch' || !(iw > 0 && ih > 0)) return { dx: 0, dy: 0, dw: width, dh: height };
  const scale = (imgFit === 'contain' ? Math.min : Math.max)(width / iw, height / ih);
  const [dw, dh] = [iw * scale, ih * scale];
  const along = { start: 0, end: 1 }[imgAlign] ?? 0.5;
  const [right, down] = isVertical ? [0.5, 1 - along] : [along, 0.5];
  return { dx: (width - dw) * right, dy: (height - dh) * down, dw, dh };
}

/** Draws into a path that is begun. */
function drawWithin(
  g: Ctx,
  picture: Drawable,
  fit: Pick<ChartSettings, 'imgFit' | 'imgAlign'>,
  [x, y, width, height]: [x: number, y: number, width: number, height: number],
  isVertical: boolean,
): void {
  const { w, h } = sizeOf(picture);
  const { dx, dy, dw, dh } = placeImg(fit, w, h, width, height, isVertical);
  g.save();
  g.clip();
  g.imageSmoothingQuality = 'medium';
  g.drawImage(picture, x + dx, y + dy, dw, dh);
  g.restore();
}

/** A round or square icon around a point. */
export function icon(
  g: Ctx,
  { iconShape, iconFit }: ChartSettings,
  picture: Drawable | null,
  x: number,
  y: number,
  size: number,
  ring = '#ffffff',
): void {
  if (!picture || size < 2) return;
  const [left, top] = [x - size / 2, y - size / 2];
  const outline = (): void => _rr(g, left, top, size, size, iconShape === 'square' ? 0.18 * size : size / 2);
  outline();
  g.fillStyle = '#ffffff';
  g.fill();
  const fit = { imgFit: iconFit === 'contain' ? 'contain' : 'cover', imgAlign: 'center' };
  drawWithin(g, picture, fit, [left, top, size, size], false);
  outline();
  g.strokeStyle = ring;
  g.lineWidth = Math.max(1, 0.07 * size);
  g.stroke();
}

/** Fills a bar; false without a picture. */
export function fillImg(
  g: Ctx,
  w: ChartSettings,
  picture: Drawable | null,
  x: number,
  y: number,
  width: number,
  height: number,
  radius: number,
  isVertical: boolean,
): boolean {
  if (!picture) return false;
  _rr(g, x, y, width, height, radius);
  drawWithin(g, picture, w, [x, y, width, height], isVertical);
  return true;
}
