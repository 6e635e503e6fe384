// The drop shadow of a clip's picture.
import type { ClipShadow } from '../model/types';
import type { Ctx } from './types';

/** All that is drawn from now on casts it. `unit` is the number of surface pixels in a project pixel. */
export function castShadow(g: Ctx, { color, blur = 24, x = 8, y = 8 }: ClipShadow, unit: number): void {
  g.shadowColor = color || '#000';
  g.shadowBlur = blur * unit;
  g.shadowOffsetX = x * unit;
  g.shadowOffsetY = y * unit;
}

/**
 * Draws the shadow that a picture without a transparent pixel would cast, and ends it: a rectangle's shadow is
 * many times faster than a picture's.
 */
export function drawShadowAhead(g: Ctx, dw: number, dh: number, unit: number): void {
  // The rectangle itself stays out of sight, beside the surface.
  const away = 2 * g.canvas.width + (dw + dh) * unit;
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
