// The body of a flat bar, lying or upright: its colours, its glow and the picture that fills it.
import type { Ctx, Drawable } from '../../preview/types';
import { noShadow } from '../core/parts';
import { G } from './kit/g';
import type { ChartSettings } from './settings';

export interface Bar {
  /** Its corner on the upper left. */
  x: number;
  y: number;
  width: number;
  height: number;
  radius: number;
  isVertical: boolean;
  colour: string;
  /** How much darker it starts, and how much lighter it ends. */
  shades: [start: number, end: number];
  /** px around it */
  glow: number;
}

/** True if its picture fills it. */
export function drawBody(g: Ctx, w: ChartSettings, bar: Bar, picture: Drawable | null): boolean {
  const { x, y, radius, isVertical, colour, shades } = bar;
  const width = Math.max(0.01, bar.width);
  const height = Math.max(0.01, bar.height);
  const body = isVertical
    ? g.createLinearGradient(0, y + height, 0, y + height - Math.max(1, height))
    : g.createLinearGradient(x, 0, x + Math.max(1, width), 0);
  body.addColorStop(0, G.light(colour, shades[0]));
  body.addColorStop(1, G.light(colour, shades[1]));
  g.fillStyle = body;
  if (w.glow) G.glow(g, colour, bar.glow);
  G.rr(g, x, y, width, height, radius);
  g.fill();
  noShadow(g);
  return G.imgMode(w) === 'fill' && G.fillImg(g, w, picture, x, y, width, height, radius, isVertical);
}
