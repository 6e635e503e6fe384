// The drop shadow of a clip's picture.
import { surfScale, workBuffer } from '../../base/surface';
import type { ClipShadow } from '../../model/types';
import { inPieces } from '../blur/pieces';
import type { SizedPicture } from '../blur/sized-picture';
import { softened } from '../blur/soft-picture';
import { contents } from '../kinds';
import type { Ctx, Drawable } from '../types';

/** The next picture casts it. `unit` is the number of surface pixels in a project pixel. */
export function castShadow(g: Ctx, { color, blur = 24, x = 8, y = 8 }: ClipShadow, unit: number): void {
  g.shadowColor = color || '#000';
  g.shadowBlur = blur * unit;
  g.shadowOffsetX = x * unit;
  g.shadowOffsetY = y * unit;
}

/**
 * Draws the shadow in force of a picture without a transparent pixel, and ends it: the surface is fast enough at the
 * shadow of a rectangle.
 */
export function drawSolidShadow(g: Ctx, dw: number, dh: number): void {
  // What casts it stays out of sight, beside the surface.
  const away = 2 * g.canvas.width + (dw + dh) * surfScale(g);
  const place = g.getTransform();
  place.e += away;
  g.save();
  g.setTransform(place);
  g.shadowOffsetX -= away;
  g.filter = 'none';
  g.fillStyle = '#000';
  g.fillRect(-dw / 2, -dh / 2, dw, dh);
  g.restore();
  g.shadowColor = 'transparent';
}

const silhouetteBuffer = workBuffer();

const MOST_KEPT = 6;
/** Surface areas; sharper shadows of large pictures would fill the memory. */
const LARGEST_KEPT = 0.5;

/** Shadows of pictures that stay as they are for many frames, with all that they depend on. */
const kept: { picture: Drawable; key: string; silhouette: SizedPicture }[] = [];
const keptBuffers = Array.from({ length: MOST_KEPT }, () => workBuffer());
let turn = 0;

/** The shadow in force as a picture. */
function silhouetteOf(g: Ctx, shown: SizedPicture): SizedPicture {
  const { picture, dw, dh } = shown;
  const { width, height } = g.canvas;
  const unit = surfScale(g);
  const isLoaded = picture instanceof HTMLImageElement && picture.complete;
  const content = isLoaded ? '' : contents.get(picture);
  const key = [dw, dh, unit, g.shadowBlur, g.shadowColor, width, height, content].join();
  const known = kept.find((one) => one.picture === picture && one.key === key);
  if (known) return known.silhouette;

  const none = { left: false, right: false, top: false, bottom: false };
  // A shadow's blur is told as twice its standard deviation.
  const [soft] = softened(g, shown, `blur(${g.shadowBlur / 2 / unit}px)`, unit, none);
  const { sw, sh } = soft;
  const isKept = content !== undefined && sw * sh <= LARGEST_KEPT * width * height;
  const place = turn % MOST_KEPT;
  const drawing = (isKept ? keptBuffers[place] : silhouetteBuffer)(sw, sh);
  drawing.drawImage(soft.picture, 0, 0);
  drawing.globalCompositeOperation = 'source-in';
  drawing.fillStyle = g.shadowColor;
  inPieces(drawing, () => drawing.fillRect(0, 0, sw, sh));
  const silhouette = { ...soft, picture: drawing.canvas };
  if (isKept) {
    kept[place] = { picture, key, silhouette };
    turn++;
  }
  return silhouette;
}

/**
 * Draws the shadow in force of any picture around the origin, if there is one, many times faster than the surface
 * does, and ends it: more drawings of the same clip would cast theirs on those below.
 */
export function drawShadow(g: Ctx, shown: SizedPicture): void {
  if (g.shadowColor === 'rgba(0, 0, 0, 0)') return;
  const { picture, dw, dh } = silhouetteOf(g, shown);
  const place = g.getTransform();
  place.e += g.shadowOffsetX;
  place.f += g.shadowOffsetY;
  g.shadowColor = 'transparent';
  g.save();
  g.filter = 'none';
  g.setTransform(place);
  g.drawImage(picture, -dw / 2, -dh / 2, dw, dh);
  g.restore();
}
