// The dark card behind lists and titles, and words upon it in the colour of the widget.
import type { TextData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { _cien, _rgba, _rr, noShadow } from './parts';
import type { WidgetText } from './types';

export interface Card {
  panel: boolean;
  panelColor: string;
  panelAlpha: number;
}

/** Around the origin; it casts the shadow of the widget's letters. */
export function drawCard(
  g: Ctx,
  t: WidgetText,
  w: Card,
  [width, height]: [number, number],
  radius: number,
): void {
  if (!w.panel) return;
  _cien(g, t, t.size);
  g.fillStyle = _rgba(w.panelColor, w.panelAlpha);
  _rr(g, -width / 2, -height / 2, width, height, radius);
  g.fill();
  noShadow(g);
}

export const accented = (color: string): Partial<TextData> => ({ color, gradient: '', gradMid: '' });

/** As it will be drawn. */
export const cased = (t: WidgetText, text: string): string => (t.uppercase ? text.toUpperCase() : text);
