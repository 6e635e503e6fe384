// The drop shadow of a clip's picture.
import type { ClipShadow } from '../../model/types';
import type { Ctx } from '../types';

/** All that is drawn from now on casts it. `unit` is the number of surface pixels in a project pixel. */
export function castShadow(g: Ctx, { color, blur = 24, x = 8, y = 8 }: ClipShadow, unit: number): void {
  g.shadowColor = color || '#000';
  g.shadowBlur = blur * unit;
  g.shadowOffsetX = x * unit;
  g.shadowOffsetY = y * unit;
}

export const castsShadow = (g: Ctx): boolean => g.shadowColor !== 'rgba(0, 0, 0, 0)';

/**
 * Draws only the shadow of what `draw` draws within `dw` × `dh` around the origin, and ends it: what is drawn
 * from now on casts none.
 */
export function castAhead(g: Ctx, dw: number, dh: number, unit: number, draw: () => void): void {
  // What casts it stays out of sight, beside the surface.
  const away = 2 * g.canvas.width + (dw + dh) * unit;
  const place = g.getTransform();
  place.e += away;
  g.save();
  g.setTransform(place);
  g.shadowOffsetX -= away;
  draw();
  g.restore();
  g.shadowColor = 'transparent';
}

/**
 * Draws the shadow that a picture without a transparent pixel would cast, and ends it: a rectangle's shadow is
 * many times faster than a picture's.
 */
export function drawShadowAhead(g: Ctx, dw: number, dh: number, unit: number): void {
  castAhead(g, dw, dh, unit, () => {
    g.filter = 'none';
    g.fillStyle = '#000';
    g.fillRect(-dw / 2, -dh / 2, dw, dh);
  });
}
