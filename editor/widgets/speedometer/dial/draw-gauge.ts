// Draws the dial of a speedometer around the origin of a surface.
import type { Ctx } from '../../../preview/types';
import { readText } from '../../../text/read';
import { toWholePixels } from '../../core/still';
import type { PaintOptions, WidgetText } from '../../core/types';
import { type Dial, dialOf } from './dial';
import { drawGround, drawProgress, drawTicks } from './face';
import { drawKept } from './kept';
import { drawGlass, drawNeedle } from './needle';
import { drawPrint, drawValue } from './words';

function inRadii(g: Ctx, dial: Dial, draw: (g: Ctx, dial: Dial) => void): void {
  g.save();
  g.scale(dial.R, dial.R);
  draw(g, dial);
  g.restore();
}

/** Without a value the needle rests at the start of the scale. */
export function drawGauge(g: Ctx, t: WidgetText, value: number | null, options: PaintOptions = {}): void {
  const dial = dialOf(t, value, options);
  const print = (surface: Ctx, moment: PaintOptions = {}): void => {
    inRadii(surface, dial, drawTicks);
    drawPrint(surface, dial, moment);
  };
  g.save();
  if (options.rest?.isStill) toWholePixels(g);
  drawKept(g, dial, 'ground', (surface) => inRadii(surface, dial, drawGround));
  inRadii(g, dial, drawProgress);
  // Light runs over the numbers too.
  if (readText(t).light.type === 'none') drawKept(g, dial, 'print', print);
  else print(g, options);
  drawValue(g, dial);
  inRadii(g, dial, drawNeedle);
  if (dial.style.glass) drawKept(g, dial, 'glass', (surface) => inRadii(surface, dial, drawGlass));
  g.restore();
}
