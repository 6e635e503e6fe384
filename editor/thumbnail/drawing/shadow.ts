// Shadows of elements. Canvases count their lengths in pixels of the surface, whatever the element's scale.
import { surfPx } from '../../base/surface';

export function castShadow(g: CanvasRenderingContext2D, colour: string, blur: number, down = 0): void {
  g.shadowColor = colour;
  g.shadowBlur = surfPx(g, blur);
  g.shadowOffsetY = surfPx(g, down);
}

export const black = (alpha: number): string => `rgba(0,0,0,${alpha})`;

export function noShadow(g: CanvasRenderingContext2D): void {
  g.shadowColor = 'transparent';
}
