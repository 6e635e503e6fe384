// Colours, outlines and shadows of what logic draws.
import { isRecord } from '../../../../common/records';
import type { Ctx } from '../../../preview/types';
import { isNumber, number, oneOf } from './arguments';

export type Style = Record<string, unknown>;

export interface Surface {
  g: Ctx;
  /** Its pixels for one of the logic: shadows know nothing of the scale that is set. */
  unit: number;
}

/** `fill` and `stroke` say whether the surface's colours are to be used. */
export interface Ink {
  fill: boolean;
  stroke: boolean;
}

const _RE_KOLOR = /^(?:#[\da-f]{3,8}|rgba?\([\d\s.,%]+\)|hsla?\([\d\s.,%deg]+\)|[a-z]{3,20})$/i;
const LONGEST_COLOUR = 60;

/** Blend modes. */
const _MIESZANIE = [
  'source-over',
  'lighter',
  'multiply',
  'screen',
  'overlay',
  'darken',
  'lighten',
  'color-dodge',
  'color-burn',
  'hard-light',
  'soft-light',
  'difference',
  'exclusion',
  'destination-out',
  'source-atop',
] as const;

const MOST_STOPS = 16;
const MOST_DASHES = 8;

const isColourText = (value: unknown): value is string =>
  typeof value === 'string' && value.length <= LONGEST_COLOUR && _RE_KOLOR.test(value);

function gradient(g: Ctx, { type, x1, y1, x2 = x1, y2 = y1, r1, r2 = 100, stops }: Style): CanvasGradient {
  const [ax, ay, bx, by] = [x1, y1, x2, y2].map((value) => number(value));
  const made =
    type === 'radial'
      ? g.createRadialGradient(ax, ay, number(r1, 0), bx, by, number(r2, 0))
      : g.createLinearGradient(ax, ay, bx, by);
  for (const stop of (stops as unknown[]).slice(0, MOST_STOPS)) {
    if (!Array.isArray(stop) || !isColourText(stop[1])) continue;
    try {
      made.addColorStop(number(stop[0], 0, 1), stop[1]);
    } catch {
      // No colour after all, like "#12345".
    }
  }
  return made;
}

/** A colour text, or a gradient; null for anything else. */
function _kolor(g: Ctx, value: unknown): string | CanvasGradient | null {
  if (isColourText(value)) return value;
  return isRecord(value) && Array.isArray(value.stops) ? gradient(g, value) : null;
}

function setShadow({ g, unit }: Surface, { color, blur, x, y }: Style): void {
  if (isColourText(color)) g.shadowColor = color;
  g.shadowBlur = unit * number(blur, 0, 200);
  g.shadowOffsetX = unit * number(x, -500, 500);
  g.shadowOffsetY = unit * number(y, -500, 500);
}

function setDashes(g: Ctx, dash: unknown[]): void {
  const lengths = dash.slice(0, MOST_DASHES).map((length) => number(length, 0, 1000));
  // Shorter than a pixel they look like a line, and a single one can take a minute.
  if (lengths.reduce((sum, length) => sum + length, 0) >= 1) g.setLineDash(lengths);
}

/** Draws in a style that ends with the drawing. */
export function _styl(surface: Surface, style: Style, draw: (ink: Ink) => void): void {
  const { g } = surface;
  const { alpha, blend, shadow, dash, cap, join, width } = style;
  g.save();
  if (alpha === null || isNumber(alpha)) g.globalAlpha *= number(alpha, 0, 1);
  g.globalCompositeOperation = oneOf(_MIESZANIE, blend, g.globalCompositeOperation as 'source-over');
  if (isRecord(shadow)) setShadow(surface, shadow);
  if (Array.isArray(dash)) setDashes(g, dash);
  g.lineCap = oneOf(['butt', 'round', 'square'], cap, g.lineCap);
  g.lineJoin = oneOf(['miter', 'round', 'bevel'], join, g.lineJoin);
  const stroke = _kolor(g, style.stroke);
  const fill = _kolor(g, style.fill === undefined && !stroke ? '#ffffff' : style.fill);
  if (fill) g.fillStyle = fill;
  if (stroke) g.strokeStyle = stroke;
  g.lineWidth = number(width, 0, 500) || 1;
  try {
    draw({ fill: fill !== null, stroke: stroke !== null });
  } finally {
    g.restore();
  }
}
