// The battery style of a progress widget.
import { readText } from '../../text/read';
import { _cien, _rr, noShadow } from '../core/parts';
import { _progFill, _progText, type Brush, isBegun, paintFill, paintTrack } from './brush';
import { progressText } from './value';

/**
 * A limit belongs to the upper range: exactly 0.2 is already yellow, and exactly 0.5 green.
 */
const chargeColour = (p: number): string => (p < 0.2 ? '#ff3b30' : p < 0.5 ? '#ffcc00' : '#34c759');

export function battery(brush: Brush): void {
  const { g, t, w, p, at } = brush;
  const { S, bw, bh, labSize } = at;
  const [x, y] = [-at.w / 2, -at.h / 2];
  const line = Math.max(2, 0.08 * bh);
  // The outline takes up one `line`, which leaves 0.9 of it free around the charge.
  const pad = 1.9 * line;
  const [width, height] = [bw - 2 * pad, bh - 2 * pad];
  const inside = (length: number): void => _rr(g, x + pad, y + pad, length, height, 0.1 * bh);

  inside(width);
  paintTrack(brush, 'fill', 0);
  if (isBegun(brush)) {
    // A copy, so the settings stay as they are. The emptied second colour makes `_progFill` and
    // the glow use the charge colour alone.
    const charged = w.autoColor ? { ...brush, w: { ...w, color: chargeColour(p), color2: '' } } : brush;
    const colours = _progFill(charged, x + pad, 0, x + pad + width, 0);
    // A low charge stays visible as a sliver of a fifth of the height.
    inside(Math.max(0.2 * height, width * p));
    paintFill(charged, 'fill', colours, 0.25 * bh, [y + pad, y + bh - pad]);
  }

  _cien(g, t, S);
  g.fillStyle = g.strokeStyle = readText(t).color;
  g.lineWidth = line;
  _rr(g, x + line / 2, y + line / 2, bw - line, bh - line, 0.2 * bh);
  g.stroke();
  _rr(g, x + bw, y + 0.3 * bh, 0.16 * bh, 0.4 * bh, 0.06 * bh);
  g.fill();
  // Otherwise the shadow of the case would also fall from the texts.
  noShadow(g);

  if (w.showNum) _progText(brush, progressText(w, p), x + bw / 2, y + bh / 2, 0.5 * bh, 'center', width);
  _progText(brush, w.label, 0, y + bh + 0.75 * labSize, labSize, 'center', at.w);
}
