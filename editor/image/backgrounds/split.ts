// Landscapes: two parts with a shaped boundary. They stand still, so each is drawn once and then copied.
import { clamp, radians } from '../../base/values/numbers';
import { rgba } from '../../base/values/colours';
import type { BgSpec } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { profil } from './profile';
import { DEFAULT_LINE, numberOr, partOf, type BgPart } from './spec';

const MOST_KEPT = 8;
/** By record and size; the oldest first. */
export const _cache = new Map<string, HTMLCanvasElement>();

/** After a reset of the graphics device a picture would come back empty. */
function _stracone(canvas: HTMLCanvasElement): boolean {
  return canvas.getContext('2d')?.isContextLost() ?? true;
}

function forget(lost: HTMLCanvasElement): void {
  for (const [key, canvas] of _cache) if (canvas === lost) _cache.delete(key);
}

/** The finished picture, of whole pixels. */
export function _split(spec: BgSpec, W: number, H: number): HTMLCanvasElement {
  const key = `${JSON.stringify(spec)}|${W}x${H}`;
  const kept = _cache.get(key);
  if (kept && !_stracone(kept)) return kept;
  _cache.delete(key);
  const canvas = Object.assign(document.createElement('canvas'), { width: W, height: H });
  canvas.addEventListener('contextlost', () => forget(canvas));
  paint(canvas.getContext('2d')!, spec, W, H);
  _cache.set(key, canvas);
  if (_cache.size > MOST_KEPT) _cache.delete(_cache.keys().next().value!);
  return canvas;
}

const lineOf = ({ line }: BgSpec): number => clamp(numberOr(line, DEFAULT_LINE), 0.02, 0.98);

const share = (value: unknown, most: number): number => clamp(numberOr(value, 0), 0, most);

/** Less blur in pixels can't be seen. */
const LEAST_BLUR = 0.3;
/** Pieces of the boundary across the frame. */
const PIECES = 600;
const MOST_TILT = 45;

function paint(g: Ctx, spec: BgSpec, W: number, H: number): void {
  // Parts beside each other are drawn as if the frame lay on its side.
  const [w, h] = spec.vertical ? [H, W] : [W, H];
  if (spec.vertical) g.setTransform(0, 1, 1, 0, 0, 0);
  const [top, bottom] = [partOf(spec, 'top'), partOf(spec, 'bottom')];
  const line = lineOf(spec) * h;

  g.fillStyle = partFill(g, top, 0, line);
  g.fillRect(0, 0, w, h);

  const heights = boundary(spec, line, w, h);
  const glow = share(spec.glow, 1);
  if (glow > 0) {
    const colour = spec.glowColor || '#ffffff';
    const reach = 0.24 * h;
    g.fillStyle = gradient(g, line - reach, rgba(colour, 0), line, rgba(colour, glow * 0.6));
    // Where the boundary lies lower than its line, the light goes on down to it.
    g.fillRect(0, line - reach, w, h);
    const blur = 0.05 * h;
    g.filter = `blur(${blur.toFixed(1)}px)`;
    g.globalAlpha = glow;
    g.fillStyle = rgba(colour);
    g.fill(ground(heights, w, h, blur, -0.015 * h));
    g.filter = 'none';
    g.globalAlpha = 1;
  }

  const soft = share(spec.soft, 0.2) * h;
  if (soft > LEAST_BLUR) g.filter = `blur(${soft.toFixed(1)}px)`;
  const highest = Math.max(0, Math.min(line, ...heights.map(([, y]) => y)));
  g.fillStyle = partFill(g, bottom, h, highest);
  g.fill(ground(heights, w, h, soft, 0));
}

type Point = [x: number, y: number];

function gradient(g: Ctx, from: number, first: string, to: number, last: string): CanvasGradient {
  const fill = g.createLinearGradient(0, from, 0, to);
  fill.addColorStop(0, first);
  fill.addColorStop(1, last);
  return fill;
}

/** `edgeY` and `nearY` are the heights of the frame's edge and of the boundary. */
const partFill = (g: Ctx, { grad, edge, near }: Required<BgPart>, edgeY: number, nearY: number) =>
  grad ? gradient(g, edgeY, rgba(edge), nearY, rgba(near)) : rgba(edge);

/** From the left edge of the frame to its right one. */
function boundary(spec: BgSpec, line: number, w: number, h: number): Point[] {
  const height = profil(spec);
  const amp = share(spec.amp, 0.5) * h;
  const slope = Math.tan(radians(clamp(numberOr(spec.tilt, 0), -MOST_TILT, MOST_TILT)));
  const step = Math.max(1, w / PIECES);
  return Array.from({ length: Math.ceil(w / step) + 1 }, (_, i) => {
    const x = Math.min(w, i * step);
    return [x, line + slope * (x - w / 2) - amp * height(x / w)];
  });
}

/** All below the boundary, so far beyond the frame that a blur doesn't fade at its edges. */
function ground(heights: Point[], w: number, h: number, blur: number, shift: number): Path2D {
  const margin = 3 * blur + 2;
  const path = new Path2D();
  path.moveTo(-margin, h + margin);
  path.lineTo(-margin, heights[0][1] + shift);
  for (const [x, y] of heights) path.lineTo(x, y + shift);
  path.lineTo(w + margin, heights.at(-1)![1] + shift);
  path.lineTo(w + margin, h + margin);
  return path;
}

/** Two flat colours, for a landscape that can't be drawn. */
export function _splitZapas(g: Ctx, spec: BgSpec, W: number, H: number): void {
  const [top, bottom] = [partOf(spec, 'top'), partOf(spec, 'bottom')];
  const line = lineOf(spec);
  const [w, h] = spec.vertical ? [W * line, H] : [W, H * line];
  g.fillStyle = rgba(bottom.edge);
  g.fillRect(0, 0, W, H);
  g.fillStyle = rgba(top.edge);
  g.fillRect(0, 0, w, h);
}
