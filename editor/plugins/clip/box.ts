// The selection box of a widget clip: around what is seen of it, not around its whole canvas.
import { radians } from '../../base/values/numbers';
import { _clipBox } from '../../canvas/boxes/clip-box';
import type { Clip } from '../../model/types';
import { sizeOf } from '../../preview/clip/drawable';
import { restingMatrix } from '../../preview/clip/resting';
import type { ClipBox } from '../../preview/kinds';
import { Preview } from '../../preview/preview';
import type { Ctx } from '../../preview/types';
import type { LayerEntry } from '../engine/types';
import { Plugins, type Resolved } from '../plugins';
import { build, type Built } from './build';
import { withoutVerdict } from './memory';
import { PLACARD } from './missing';
import { resolve } from './resolve';

/** In pixels of the widget's canvas. */
export interface Bounds {
  x1: number;
  y1: number;
  x2: number;
  y2: number;
}

/** Project pixels. */
const SMALLEST = 8;

function boxOf(
  { typ, clip, asset }: LayerEntry,
  { plugin, def }: Resolved,
  T: number,
  g: Ctx,
): ClipBox | null {
  const [w, h] = def.canvas;
  if (typ === 'logic') return { cx: w / 2, cy: h / 2, w, h, rot: 0 };
  const picture = asset && Plugins.image(plugin.klucz, asset);
  return _clipBox(clip, T, w, h, g, picture ? sizeOf(picture) : undefined);
}

function boundsOf({ cx, cy, w, h, rot }: ClipBox): Bounds {
  const angle = radians(rot);
  const [cos, sin] = [Math.abs(Math.cos(angle)), Math.abs(Math.sin(angle))];
  const [x, y] = [(w * cos + h * sin) / 2, (w * sin + h * cos) / 2];
  return { x1: cx - x, y1: cy - y, x2: cx + x, y2: cy + y };
}

/** Around all that is seen on the canvas; null when nothing is. `g` measures texts. */
export function _obrys({ T, r, b }: Built, g: Ctx): Bounds | null {
  const [w, h] = r.def.canvas;
  const all = { x1: w, y1: h, x2: 0, y2: 0 };
  for (const layer of b.warstwy) {
    const box = boxOf(layer, r, T, g);
    if (!box || !(box.w > 0 && box.h > 0)) continue;
    const { x1, y1, x2, y2 } = boundsOf(box);
    all.x1 = Math.max(0, Math.min(all.x1, x1));
    all.y1 = Math.max(0, Math.min(all.y1, y1));
    all.x2 = Math.min(w, Math.max(all.x2, x2));
    all.y2 = Math.min(h, Math.max(all.y2, y2));
  }
  return all.x2 > all.x1 && all.y2 > all.y1 ? all : null;
}

/** The last bounds of each clip, and what they depend on: measuring takes as long as drawing. */
const known = new Map<string, { key: string; bounds: Bounds }>();

function boundsAt(clip: Clip, resolved: Resolved, time: number, g: Ctx): Bounds {
  const { id, pw, start, duration } = clip;
  const key = JSON.stringify([time.toFixed(3), Plugins.rev, pw, start, duration]);
  const last = known.get(id);
  if (last?.key === key) return last.bounds;
  const [w, h] = resolved.def.canvas;
  const at = (T: number): Bounds | null => _obrys(build(clip, T, resolved), g);
  const middle = { x1: 0.3 * w, y1: 0.3 * h, x2: 0.7 * w, y2: 0.7 * h };
  const bounds = withoutVerdict(id, () => at(time) ?? at(start + duration / 2)) ?? middle;
  known.set(id, { key, bounds });
  return bounds;
}

/** Of the widget's canvas. */
export function canvasSize(clip: Clip): { w: number; h: number } {
  const [w, h] = resolve(clip)?.def.canvas ?? [PLACARD.w, PLACARD.h];
  return { w, h };
}

export function clipBox(clip: Clip, time: number, g: Ctx): ClipBox {
  const resolved = resolve(clip);
  const { w, h } = canvasSize(clip);
  const { x1, y1, x2, y2 } = resolved ? boundsAt(clip, resolved, time, g) : PLACARD;
  const matrix = restingMatrix(clip, time, w, h);
  const { x: cx, y: cy } = matrix.transformPoint({ x: (x1 + x2) / 2, y: (y1 + y2) / 2 });
  const { a, b, c, d } = matrix;
  return {
    cx,
    cy,
    w: Math.max(SMALLEST, (x2 - x1) * Math.hypot(a, b)),
    h: Math.max(SMALLEST, (y2 - y1) * Math.hypot(c, d)),
    rot: Preview.transformAt(clip, time).rotation,
  };
}

export function forgetBoxes(isLive: (clipId: string) => boolean): void {
  for (const id of known.keys()) if (!isLive(id)) known.delete(id);
}
