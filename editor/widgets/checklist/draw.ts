// Draws a checklist, and how its items are ticked off.
import { clamp } from '../../base/values/numbers';
import type { Ctx } from '../../preview/types';
import { accented, cased, drawCard } from '../core/card';
import { ease } from '../core/curves';
import { baseSize, _plainW, _rgba, _rr, _txt } from '../core/parts';
import type { PaintOptions, Size, WidgetText } from '../core/types';
import { check } from '../subscribe/icons';
import { type Checklist, isTicked, type Item } from './list';

export function sizeOf(
  t: WidgetText,
  { items, title }: Checklist,
): Size & Record<'S' | 'row' | 'pad' | 'box' | 'head', number> {
  const S = baseSize(t);
  const [row, pad, box, head] = [1.5 * S, 0.6 * S, 0.95 * S, 0.8 * S];
  const texts = items.map(({ text }) => _plainW(t, cased(t, text), S) + box + 0.5 * S);
  const width = Math.max(5 * S, title ? _plainW(t, cased(t, title), head) : 0, ...texts);
  const height = 2 * pad + Math.max(1, items.length) * row + (title ? 1.6 * head : 0);
  return { S, row, pad, box, head, w: width + 2 * pad, h: height };
}

interface Scene {
  g: Ctx;
  t: WidgetText;
  w: Checklist;
  options: PaintOptions;
  S: number;
  /** Seconds; on a still sample everything has happened long ago. */
  tl: number;
}

/** Around the origin. `a` says how far the tick got. */
function drawBox({ g, t, w }: Scene, size: number, isDone: boolean, a: number): void {
  const scale = isDone ? 1 + 0.25 * Math.sin(Math.PI * a) : 1;
  g.scale(scale, scale);
  if (w.box === 'circle') {
    g.beginPath();
    g.arc(0, 0, size / 2, 0, 2 * Math.PI);
  } else _rr(g, -size / 2, -size / 2, size, size, 0.22 * size);
  if (isDone) {
    g.fillStyle = _rgba(w.accent, 0.25 + 0.75 * a);
    g.fill();
  }
  g.strokeStyle = isDone ? w.accent : t.color || '#ffffff';
  g.lineWidth = Math.max(1.5, 0.1 * size);
  g.stroke();
  g.strokeStyle = '#ffffff';
  if (isDone) check(g, 0.78 * size, 1.4 * a - 0.2);
}

function drawItem(scene: Scene, item: Item, x: number, y: number, size: number): void {
  const { g, t, w, options, S, tl } = scene;
  const isDone = isTicked(item, tl);
  const s = isDone ? tl - item.t! : 0;
  const a = isDone ? clamp(s / 0.35, 0, 1) : 0;
  g.save();
  g.translate(x + size / 2, y);
  drawBox(scene, size, isDone, a);
  g.restore();
  const left = x + size + 0.45 * S;
  g.save();
  if (w.dimDone) g.globalAlpha *= 1 - 0.45 * a;
  const width = _txt(g, t, item.text, left, y, S, 'left', options);
  g.restore();
  const struck = isDone && w.strike ? clamp((s - 0.12) / 0.35, 0, 1) : 0;
  if (struck <= 0) return;
  Object.assign(g, { strokeStyle: w.accent, lineWidth: Math.max(2, 0.09 * S), lineCap: 'round' });
  g.beginPath();
  g.moveTo(left - 0.05 * S, y + 0.04 * S);
  g.lineTo(left - 0.05 * S + (width + 0.1 * S) * ease(struck), y + 0.04 * S);
  g.stroke();
}

export function drawChecklist(g: Ctx, t: WidgetText, w: Checklist, options: PaintOptions, tl: number): void {
  const { S, row, pad, box, head, w: width, h } = sizeOf(t, w);
  const left = -width / 2 + pad;
  let y = -h / 2 + pad;
  drawCard(g, t, w, [width, h], 0.35 * S, options);
  if (w.title) {
    _txt(g, t, w.title, left, y + 0.6 * head, head, 'left', options, accented(w.accent));
    y += 1.6 * head;
  }
  const scene: Scene = { g, t, w, options, S, tl };
  for (const [i, item] of w.items.entries()) {
    const before = w.progressive ? w.items[i - 1] : undefined;
    const seen = !before ? 1 : isTicked(before, tl) ? ease((tl - before.t!) / 0.4) : 0;
    if (seen > 0) {
      g.save();
      g.globalAlpha *= seen;
      drawItem(scene, item, left - (1 - seen) * S, y + row / 2, box);
      g.restore();
    }
    y += row;
  }
}
