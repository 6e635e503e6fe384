// The dark card behind lists and titles, and words upon it in the colour of the widget.
import type { TextData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { _cien, _rgba, _rr, noShadow } from './parts';
import { drawStill } from './still';
import type { PaintOptions, WidgetText } from './types';

export interface Card {
  panel: boolean;
  panelColor: string;
  panelAlpha: number;
}

/** Of the shadow's blur, as far as it can be seen. */
const BLURRED = 1.5;

/** Around the origin; it casts the shadow of the widget's letters. */
export function drawCard(
  g: Ctx,
  t: WidgetText,
  { panel, panelColor, panelAlpha }: Card,
  [width, height]: [number, number],
  radius: number,
  options: PaintOptions,
): void {
  if (!panel) return;
  const { size, shadow, shadowColor, shadowBlur, shadowY } = t;
  const look = [
    width,
    height,
    radius,
    panelColor,
    panelAlpha,
    size,
    shadow,
    shadowColor,
    shadowBlur,
    shadowY,
  ];
  const around = shadow ? size * (BLURRED * shadowBlur + Math.abs(shadowY)) : 0;
  const reach = { x: width / 2 + around + 1, y: height / 2 + around + 1 };
  drawStill(g, options, { part: 'card', key: JSON.stringify(look), ...reach }, (surface) => {
    _cien(surface, t, size);
    surface.fillStyle = _rgba(panelColor, panelAlpha);
    _rr(surface, -width / 2, -height / 2, width, height, radius);
    surface.fill();
    noShadow(surface);
  });
}

export const accented = (color: string): Partial<TextData> => ({ color, gradient: '', gradMid: '' });

/** As it will be drawn. */
export const cased = (t: WidgetText, text: string): string => (t.uppercase ? text.toUpperCase() : text);
