// The drop shadow of a clip's picture.
import { surfScale, workBuffer } from '../../base/surface';
import type { ClipShadow } from '../../model/types';
import { inPieces } from '../blur/pieces';
import type { SizedPicture } from '../blur/sized-picture';
import { softened } from '../blur/soft-picture';
import type { Ctx } from '../types';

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

/**
 * Draws the shadow in force of any picture around the origin, if there is one, many times faster than the surface
 * does, and ends it: more drawings of the same clip would cast theirs on those below.
 */
export function drawShadow(g: Ctx, shown: SizedPicture): void {
  if (g.shadowColor === 'rgba(0, 0, 0, 0)') return;
  const unit = surfScale(g);
  const none = { left: false, right: false, top: false, bottom: false };
  // A shadow's blur is told as twice its standard deviation.
  const [{ picture, sw, sh, dw, dh }] = softened(g, shown, `blur(${g.shadowBlur / 2 / unit}px)`, unit, none);
  const silhouette = silhouetteBuffer(sw, sh);
  silhouette.drawImage(picture, 0, 0);
  silhouette.globalCompositeOperation = 'source-in';
  silhouette.fillStyle = g.shadowColor;
  inPieces(silhouette, () => silhouette.fillRect(0, 0, sw, sh));
  const place = g.getTransform();
  place.e += g.shadowOffsetX;
  place.f += g.shadowOffsetY;
  g.shadowColor = 'transparent';
  g.save();
  g.filter = 'none';
  g.setTransform(place);
  g.drawImage(silhouette.canvas, -dw / 2, -dh / 2, dw, dh);
  g.restore();
}
