// Draws the dial of a speedometer around the origin of a surface.
import type { Ctx } from '../../../preview/types';
import type { PaintOptions, WidgetText } from '../../core/types';
import { type Dial, dialOf } from './dial';
import { drawBelow } from './face';
import { drawAbove } from './needle';
import { drawWords } from './words';

function inRadii(g: Ctx, dial: Dial, draw: (g: Ctx, dial: Dial) => void): void {
  g.save();
  g.scale(dial.R, dial.R);
  draw(g, dial);
  g.restore();
}

/** Without a value the needle rests at the start of the scale. */
export function drawGauge(g: Ctx, t: WidgetText, value: number | null, options: PaintOptions = {}): void {
  const dial = dialOf(t, value, options);
  inRadii(g, dial, drawBelow);
  drawWords(g, dial);
  inRadii(g, dial, drawAbove);
}
