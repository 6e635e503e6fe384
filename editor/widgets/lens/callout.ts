// The words beside a magnifier, and the arrow from them to it.
import type { Ctx } from '../../preview/types';
import { cased } from '../core/card';
import { baseSize, _plainW } from '../core/parts';
import type { WidgetText } from '../core/types';
import { dims, edgeAt, type Lens, unit } from './settings';

interface Callout {
  u: [x: number, y: number];
  /** From the middle to the arrow's tip, and to its other end. */
  head: number;
  tail: number;
  size: number;
  /** The words' box. */
  lw: number;
  lh: number;
  lx: number;
  ly: number;
  aw: number;
}

/** A small lens with large words has no arrow like a hair. */
export const arrowWidth = ({ size }: Pick<WidgetText, 'size'>, { radius, arrowW }: Lens): number =>
  Math.max(3, radius * arrowW, size * arrowW * 2);

/** Null without words and arrow. The words stand clear of the arrow at any angle. */
export function callout(t: WidgetText, w: Lens): Callout | null {
  if (!w.label && !w.arrow) return null;
  const u = unit(w.callAng);
  const edge = edgeAt(dims(w), u) + (w.radius * w.ringW) / 2;
  const [head, tail] = [edge + 0.06 * w.radius, edge + w.radius * w.callLen];
  const size = baseSize(t);
  const lw = w.label ? _plainW(t, cased(t, w.label), size) : 0;
  const lh = w.label ? w.label.split('\n').length * size * 1.1 : 0;
  const reach = (Math.abs(u[0]) * lw) / 2 + (Math.abs(u[1]) * lh) / 2 + 0.25 * size;
  const at = (w.arrow ? tail : head) + reach;
  return { u, head, tail, size, lw, lh, lx: u[0] * at, ly: u[1] * at, aw: arrowWidth(t, w) };
}

/** Around lines that must be seen on bright films too. */
export const DARK = 'rgba(0,0,0,0.5)';

export function drawArrow(
  g: Ctx,
  { u: [ux, uy], head, tail, aw }: Callout,
  colour: string,
  hasEdge: boolean,
): void {
  const size = 3.4 * aw;
  const neck = head + 0.9 * size;
  g.save();
  Object.assign(g, { lineCap: 'round', lineJoin: 'round' });
  if (tail > neck) {
    g.beginPath();
    g.moveTo(ux * tail, uy * tail);
    g.lineTo(ux * neck, uy * neck);
    if (hasEdge) Object.assign(g, { strokeStyle: DARK, lineWidth: aw + 3 }).stroke();
    Object.assign(g, { strokeStyle: colour, lineWidth: aw }).stroke();
  }
  const side = 0.62 * size;
  g.beginPath();
  g.moveTo(ux * head, uy * head);
  g.lineTo(ux * neck - uy * side, uy * neck + ux * side);
  g.lineTo(ux * neck + uy * side, uy * neck - ux * side);
  g.closePath();
  if (hasEdge) Object.assign(g, { strokeStyle: DARK, lineWidth: 3 }).stroke();
  g.fillStyle = colour;
  g.fill();
  g.restore();
}
