// Masks: cut a clip's picture to a shape, a fading band or painted areas.
import { clamp, radians } from '../../base/values/numbers';
import { workBuffer, workBuffers } from '../../base/surface';
import { isOn } from '../../model/clips/clips';
import { KF } from '../../model/keyframes';
import { constantOf, MASK_FIELD, type MaskProperty } from '../../model/prop-access';
import type { Clip, ClipMask } from '../../model/types';
import { BLUR_REACH, blurSurface, reduction } from '../blur/soft-blur';
import { onSurface } from '../clip/on-surface';
import type { Ctx, Drawable, ImageStage } from '../types';

declare module '../../model/types' {
  interface ClipMask {
    /** Degrees, clockwise. */
    rotation?: number;
    /** What the brush painted, in painting order. */
    strokes?: MaskStroke[];
    /** Radius of the brush, measured like a point's `r`. */
    brushSize?: number;
  }

  /** One point of a painted line; the place in fractions of the source's width and height. */
  interface MaskStroke {
    x: number;
    y: number;
    /** Radius as a fraction of the source's shorter side. */
    r: number;
    /** Begins a new line. */
    down?: boolean;
  }
}

const KEYED = Object.entries(MASK_FIELD) as [MaskProperty, (typeof MASK_FIELD)[MaskProperty]][];

/** The mask as it is at a time of the timeline. */
export function maskAt(clip: Clip, time: number): ClipMask {
  const { mask } = clip;
  if (!KEYED.some(([property]) => KF.has(clip, property))) return mask;
  const now = { ...mask };
  for (const [property, field] of KEYED)
    now[field] = KF.value(clip, property, time - clip.start, constantOf(clip, property));
  return now;
}

/** Less can't be seen. */
const LEAST_FEATHER = 0.5;
/** A wider soft edge would turn a thin line of the brush into haze. */
const FEATHER_PER_RADIUS = 0.45;

const maskedPicture = workBuffers();

/**
 * The source cut by the mask, `sw` × `sh` pixels large. It lasts until the next mask is applied; a brush that
 * has painted nothing yet gives the source itself.
 */
export function _applyMask(source: Drawable, sw: number, sh: number, mask: ClipMask): Drawable {
  if (mask.type === 'brush' && !mask.strokes?.length) return source;
  const { canvas, pixel, margin } = cutOut(sw, sh, mask);
  const masked = maskedPicture(sw, sh);
  masked.drawImage(source, 0, 0, sw, sh);
  // Much faster than keeping the rest by "destination-in".
  masked.globalCompositeOperation = 'destination-out';
  masked.scale(pixel, pixel);
  masked.drawImage(canvas, -margin, -margin);
  return masked.canvas;
}

export const masking: ImageStage = {
  actsOn: ({ mask }) => isOn(mask),
  change: (source, { clip, sw, sh, time }) => _applyMask(onSurface(source), sw, sh, maskAt(clip, time)),
};

/** What a mask takes away, opaque. */
interface CutOut {
  canvas: HTMLCanvasElement;
  /** Source pixels for each of its own: a soft edge needs few. */
  pixel: number;
  /** How many of its own pixels it reaches beyond the source's edges, where soft edges begin too. */
  margin: number;
}

interface Kept {
  madeOf: unknown[];
  surface: ReturnType<typeof workBuffer>;
  cutOut: CutOut;
}

/** More masks are rarely seen at once. */
const MOST_KEPT = 6;
/** Most masks stand still, so the latest are kept, the last one first. */
const kept: Kept[] = [];

function cutOut(sw: number, sh: number, mask: ClipMask): CutOut {
  // Painting adds points to the same list.
  const madeOf = [sw, sh, ...Object.values(mask), mask.strokes?.length, mask.strokes?.at(-1)];
  const isMadeOf = (one: Kept) =>
    one.madeOf.length === madeOf.length && one.madeOf.every((value, i) => value === madeOf[i]);
  const found = kept.findIndex(isMadeOf);
  if (found >= 0) kept.unshift(...kept.splice(found, 1));
  else {
    const surface = kept.length < MOST_KEPT ? workBuffer() : kept.pop()!.surface;
    kept.unshift({ madeOf, surface, cutOut: makeCutOut(surface, sw, sh, mask) });
  }
  return kept[0].cutOut;
}

function makeCutOut(surface: Kept['surface'], sw: number, sh: number, mask: ClipMask): CutOut {
  const feather = featherPx(sw, sh, mask);
  const isSoft = feather > LEAST_FEATHER;
  const pixel = isSoft ? reduction(feather) : 1;
  const margin = isSoft ? Math.ceil((feather * BLUR_REACH) / pixel) : 0;
  const g = surface(sw / pixel + 2 * margin, sh / pixel + 2 * margin);
  g.setTransform(1 / pixel, 0, 0, 1 / pixel, margin, margin);
  _drawMaskShape(g, sw, sh, mask);
  if (isSoft) blurSurface(g, feather / pixel);
  if (!mask.invert) invert(g);
  return { canvas: g.canvas, pixel, margin };
}

/** Covers what was free and frees what was covered. */
function invert(g: Ctx): void {
  g.resetTransform();
  g.globalCompositeOperation = 'xor';
  g.fillRect(0, 0, g.canvas.width, g.canvas.height);
}

/** Standard deviation of the soft edge in source pixels. */
function featherPx(sw: number, sh: number, { type, feather, strokes }: ClipMask): number {
  const side = Math.min(sw, sh);
  if (type !== 'brush' || !strokes) return feather * side;
  const thinnest = strokes.reduce((least, { r }) => Math.min(least, brushPx(r, side)), Infinity);
  return Math.min(feather * side, thinnest * FEATHER_PER_RADIUS);
}

const brushPx = (r: number, side: number): number => Math.max(2, r * side);

const LEAST_SIZE = 0.01;
const STAR_POINTS = 10;
const STAR_WAIST = 0.45;

/** Its middle and size in source pixels; a linear mask is a band across the whole picture. */
export function maskBox(
  { type, cx, cy, w, h }: ClipMask,
  sw: number,
  sh: number,
): { cx: number; cy: number; w: number; h: number } {
  const isBand = type === 'linear';
  return {
    cx: (isBand ? 0.5 : cx) * sw,
    cy: cy * sh,
    w: (isBand ? 1 : Math.max(LEAST_SIZE, w)) * sw,
    h: Math.max(LEAST_SIZE, h) * sh,
  };
}

/** The outline around the surface's origin. */
export function traceMask(g: Ctx, { type, radius }: ClipMask, w: number, h: number): void {
  if (type === 'circle') g.ellipse(0, 0, w / 2, h / 2, 0, 0, 2 * Math.PI);
  else if (type === 'star') {
    for (let i = 0; i < STAR_POINTS; i++) {
      const angle = Math.PI * ((2 * i) / STAR_POINTS - 0.5);
      const k = i % 2 === 0 ? 1 : STAR_WAIST;
      g.lineTo((Math.cos(angle) * w * k) / 2, (Math.sin(angle) * h * k) / 2);
    }
    g.closePath();
  } else {
    const rounding = type === 'rect' ? clamp(radius || 0, 0, 0.5) : 0;
    g.roundRect(-w / 2, -h / 2, w, h, rounding * Math.min(w, h));
  }
}

/** Draws what the mask covers in opaque white; the surface counts in source pixels. */
function _drawMaskShape(g: Ctx, sw: number, sh: number, mask: ClipMask): void {
  g.save();
  g.fillStyle = g.strokeStyle = '#fff';
  if (mask.type === 'brush') {
    drawStrokes(g, sw, sh, mask.strokes ?? []);
    g.restore();
    return;
  }
  const { cx, cy, w, h } = maskBox(mask, sw, sh);
  g.translate(cx, cy);
  g.rotate(radians(mask.rotation ?? 0));
  g.beginPath();
  if (mask.type === 'linear') {
    g.fillStyle = g.createLinearGradient(0, -h / 2, 0, h / 2);
    g.fillStyle.addColorStop(0, '#fff');
    g.fillStyle.addColorStop(1, '#fff0');
    // Turned by any angle it still covers the picture and its margin.
    const far = 3 * (sw + sh);
    g.rect(-far, -far, 2 * far, 2 * far);
  } else traceMask(g, mask, w, h);
  g.fill();
  g.restore();
}

type Strokes = NonNullable<ClipMask['strokes']>;

/** A line without any length isn't drawn. */
const DOT_LENGTH = 0.01;

/** Joins the points of each line, so that a fast stroke is a band and no row of dots. */
function drawStrokes(g: Ctx, sw: number, sh: number, strokes: Strokes): void {
  const side = Math.min(sw, sh);
  g.lineCap = g.lineJoin = 'round';
  g.beginPath();
  strokes.forEach(({ x, y, r, down }, i) => {
    const before = down ? undefined : strokes[i - 1];
    const width = 2 * brushPx(Math.max(r, before?.r ?? 0), side);
    // Lines of one width are drawn at once: a mask may have 20,000 points.
    if (width !== g.lineWidth) {
      g.stroke();
      g.beginPath();
      g.lineWidth = width;
      if (before) g.moveTo(before.x * sw, before.y * sh);
    }
    if (!before) g.moveTo(x * sw - DOT_LENGTH, y * sh);
    g.lineTo(x * sw, y * sh);
  });
  g.stroke();
}
