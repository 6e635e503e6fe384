// The layers that letters consist of: extrusion, outlines and face, with the shadow that they cast.
import { clamp, radians } from '../../base/values/numbers';
import { surfScale } from '../../base/surface';
import { mixColor, parseColor } from '../../base/values/colours';
import type { TextData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import type { Piece } from './layout';
import { drawShadows, shadowSurface } from './soft-shadow';

const BLACK = '#000000';

/** Wherever no colour is given for it. */
const SHADOW = 'rgba(0,0,0,0.75)';

/** `a` mixed towards `b` by a share 0..1. */
export const _mix = (a: string, b: string, k: number): string => mixColor(a, parseColor(b) ? b : BLACK, k);

interface Extrusion {
  steps: number;
  /** Offset of one step, in px. */
  dx: number;
  dy: number;
  color: string;
  shade: number;
}

/** px */
const STEP = 1.5;
const MOST_STEPS = 40;

function _extrude(t: TextData): Extrusion | null {
  if (t.extrude <= 0) return null;
  const depth = t.extrude * t.size;
  const steps = clamp(Math.ceil(depth / STEP), 1, MOST_STEPS);
  const angle = radians(t.extrudeAngle);
  return {
    steps,
    dx: (Math.cos(angle) * depth) / steps,
    dy: (Math.sin(angle) * depth) / steps,
    color: t.extrudeColor,
    shade: t.extrudeShade ?? 0.35,
  };
}

interface Layer {
  dx: number;
  dy: number;
  stroke?: { color: string; width: number };
  fill?: string | CanvasGradient;
}

/** Each line, and each letter that moves by itself, shows all colours of the face. */
function faceOf(g: Ctx, { color, gradient, gradMid, size }: TextData): string | CanvasGradient {
  if (!gradient) return color;
  const face = g.createLinearGradient(0, -size / 2, 0, size / 2);
  face.addColorStop(0, color);
  if (gradMid) face.addColorStop(0.5, gradMid);
  face.addColorStop(1, gradient);
  return face;
}

/** Line widths of both outlines; 0 for none. */
function outlines({ stroke, strokeW, stroke2, stroke2W }: TextData): { inner: number; outer: number } {
  const inner = stroke ? strokeW : 0;
  return { inner, outer: stroke2 && stroke2W > 0 ? inner + 2 * stroke2W : 0 };
}

/** How far the layers reach beyond the letters, in px. */
export function reachOf(t: TextData): number {
  const { inner, outer } = outlines(t);
  const shadow = t.shadow ? 1.5 * t.shadowBlur + Math.abs(t.shadowY) : 0;
  return Math.max(inner, outer) / 2 + (t.extrude + shadow) * t.size;
}

/** The lowest first. */
function layersOf(g: Ctx, t: TextData): Layer[] {
  const { inner, outer } = outlines(t);
  const widest = outer || inner;
  const extrusion = _extrude(t);
  const layers: Layer[] = [];
  if (extrusion) {
    const { steps, dx, dy, color, shade } = extrusion;
    for (let k = steps; k >= 1; k--) {
      const fill = _mix(color, BLACK, (shade * k) / steps);
      const stroke = widest > 0 ? { color: fill, width: widest } : undefined;
      layers.push({ dx: k * dx, dy: k * dy, stroke, fill });
    }
  }
  if (outer > 0) layers.push({ dx: 0, dy: 0, stroke: { color: t.stroke2, width: outer } });
  if (inner > 0) layers.push({ dx: 0, dy: 0, stroke: { color: t.stroke, width: inner } });
  layers.push({ dx: 0, dy: 0, fill: faceOf(g, t) });
  return layers;
}

/** The lower layers of all letters lie below all faces, which may be drawn apart. */
export type Part = 'all' | 'body' | 'face';

function drawLayer(g: Ctx, { dx, dy, stroke, fill }: Layer, pieces: Piece[]): void {
  for (const { text, x, y } of pieces) {
    g.save();
    g.translate(x, y);
    if (stroke) {
      g.strokeStyle = stroke.color;
      g.lineWidth = stroke.width;
      g.strokeText(text, dx, dy);
    }
    if (fill) {
      g.fillStyle = fill;
      g.fillText(text, dx, dy);
    }
    g.restore();
  }
}

/** Surface pixels; the browser draws no softer shadow of letters than one of 270. */
const SOFTEST = 256;

/** Draws the shadow in force with fewer pixels, and ends it. */
function drawSoftShadow(g: Ctx, t: TextData, draw: (g: Ctx) => void): void {
  const pixel = Math.ceil((4 * g.shadowBlur) / SOFTEST);
  const soft = shadowSurface(g, t, pixel);
  soft.lineJoin = 'round';
  soft.shadowColor = g.shadowColor;
  soft.shadowBlur = g.shadowBlur / pixel;
  soft.shadowOffsetY = g.shadowOffsetY / pixel;
  draw(soft);
  g.shadowColor = 'transparent';
  drawShadows(g, soft, pixel);
}

/** Around the middle of the text. */
export function drawLayers(g: Ctx, t: TextData, lines: Piece[][], part: Part = 'all'): void {
  const layers = layersOf(g, t);
  const face = layers.length - 1;
  // Then only the lowest layer casts the shadow.
  const isDeep = t.extrude > 0 || outlines(t).outer > 0;
  const unit = surfScale(g);
  g.save();
  g.lineJoin = 'round';
  for (const pieces of lines) {
    layers.forEach((layer, i) => {
      if (part !== 'all' && (part === 'face') !== (i === face)) return;
      const casts = t.shadow && (i === 0 || !isDeep);
      g.shadowColor = casts ? t.shadowColor || SHADOW : 'transparent';
      g.shadowBlur = casts ? t.size * t.shadowBlur * unit : 0;
      g.shadowOffsetY = casts ? t.size * t.shadowY * unit : 0;
      if (g.shadowBlur > SOFTEST) drawSoftShadow(g, t, (soft) => drawLayer(soft, layer, pieces));
      drawLayer(g, layer, pieces);
    });
  }
  g.restore();
}
