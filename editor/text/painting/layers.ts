// The layers that letters consist of: extrusion, outlines and face, with the shadow that they cast.
import { surfScale } from '../../base/surface';
import { U } from '../../base/u';
import { parseColor } from '../../base/values/colours';
import type { TextData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import type { Piece } from './layout';
import type { GlyphMotion } from './reveal';

const BLACK = '#000000';

/** Wherever no colour is given for it. */
const SHADOW = 'rgba(0,0,0,0.75)';

/** `a` mixed towards `b` by a share 0..1. */
export const _mix = (a: string, b: string, k: number): string => U.mixColor(a, parseColor(b) ? b : BLACK, k);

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

export function _extrude(t: TextData): Extrusion | null {
  if (t.extrude <= 0) return null;
  const depth = t.extrude * t.size;
  const steps = U.clamp(Math.ceil(depth / STEP), 1, MOST_STEPS);
  const angle = (t.extrudeAngle * Math.PI) / 180;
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

/** Swashes and accents reach out of a letter's box by up to this share of the size. */
const SWASH = 0.6;

/** How far the layers may reach beyond the lines, in px. */
export function reachOf(t: TextData): number {
  const { inner, outer } = outlines(t);
  const shadow = t.shadow ? 1.5 * t.shadowBlur + Math.abs(t.shadowY) : 0;
  return Math.max(inner, outer) / 2 + (SWASH + t.extrude + shadow) * t.size;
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

/** Draws with the piece's left edge and middle height as the origin. */
export function atPiece(
  g: Ctx,
  { x, y, width }: Piece,
  motion: GlyphMotion | undefined,
  draw: () => void,
): void {
  g.save();
  if (motion) {
    g.globalAlpha *= Math.min(1, motion.alpha);
    g.translate(x + width / 2 + motion.dx, y + motion.dy);
    g.rotate(motion.rot);
    g.scale(motion.scale, motion.scale);
    g.translate(-width / 2, 0);
  } else g.translate(x, y);
  draw();
  g.restore();
}

/** A piece and how it moves at the moment. */
export type Moved = Piece & { motion?: GlyphMotion };

export function drawLayers(g: Ctx, t: TextData, lines: Moved[][]): void {
  const layers = layersOf(g, t);
  const unit = surfScale(g);
  // Then only the lowest layer casts the shadow.
  const isDeep = t.extrude > 0 || outlines(t).outer > 0;
  g.lineJoin = 'round';
  for (const pieces of lines) {
    layers.forEach(({ dx, dy, stroke, fill }, i) => {
      const casts = t.shadow && (i === 0 || !isDeep);
      g.shadowColor = casts ? t.shadowColor || SHADOW : 'transparent';
      g.shadowBlur = casts ? t.size * t.shadowBlur * unit : 0;
      g.shadowOffsetY = casts ? t.size * t.shadowY * unit : 0;
      for (const piece of pieces) {
        atPiece(g, piece, piece.motion, () => {
          if (stroke) {
            g.strokeStyle = stroke.color;
            g.lineWidth = stroke.width;
            g.strokeText(piece.text, dx, dy);
          }
          if (fill) {
            g.fillStyle = fill;
            g.fillText(piece.text, dx, dy);
          }
        });
      }
    });
  }
}
