// Censoring: hides part of the picture below under large pixels, a blur or black.
import { clamp, radians } from '../../base/values/numbers';
import { surfPx, workBuffer } from '../../base/surface';
import type { CensorSpec, Clip } from '../../model/types';
import { makeOpaque, pictureBelow, type Area } from './picture-below';
import { BLUR_REACH, blurSurface, reduction } from '../blur/soft-blur';
import { state } from '../state';
import type { Ctx, PlacedAt } from '../types';

declare module '../../model/types' {
  interface CensorSpec {
    /** One of `CensorShape`; whatever else a file holds counts as "pixel-rect". */
    shape?: string;
    /** Blocks across the field's width. */
    pixels?: number;
    /** Without colours. */
    bw?: boolean;
    /** Percent, 1..100. */
    blur?: number;
  }
}

const SHAPES = [
  'pixel-rect',
  'pixel-circle',
  'blur-rect',
  'blur-circle',
  'black-rect',
  'black-circle',
] as const;
export type CensorShape = (typeof SHAPES)[number];

const DEFAULT_BLOCKS = 14;
const DEFAULT_BLUR = 50;
/** Of the frame's shorter side. */
const FIELD_SIZE = 0.32;
const RECT_WIDTH = 1.35;
/** Project pixels; smaller fields aren't drawn. */
const LEAST_FIELD = 4;

export const censorShape = ({ censor }: Clip): CensorShape =>
  SHAPES.find((shape) => shape === censor?.shape) ?? 'pixel-rect';

/** The field's size in project pixels; its middle and its turn are those of `tr`. */
export function censorBox(clip: Clip, tr: PlacedAt, W: number, H: number): { w: number; h: number } {
  const base = Math.min(W, H) * FIELD_SIZE * tr.scale;
  return { w: base * (censorShape(clip).includes('rect') ? RECT_WIDTH : 1) * tr.scaleX, h: base * tr.scaleY };
}

/** Radius in project pixels; it grows with the field, so that one strength hides a plate and a face alike. */
export function censorBlurPx(censor: CensorSpec, w: number, h: number): number {
  const percent = clamp(Number(censor.blur ?? DEFAULT_BLUR) || 0, 1, 100);
  return Math.max(1, Math.min(w, h) * 0.25 * (percent / 100));
}

export function _drawCensor(g: Ctx, clip: Clip, tr: PlacedAt, alpha: number, W: number, H: number): void {
  const { w, h } = censorBox(clip, tr, W, H);
  if (w < LEAST_FIELD || h < LEAST_FIELD) return;
  const shape = censorShape(clip);
  const censor = clip.censor ?? {};
  g.save();
  g.globalAlpha = alpha;
  g.translate(W / 2 + tr.x, H / 2 + tr.y);
  g.rotate(radians(tr.rotation));
  g.beginPath();
  if (shape.includes('circle')) g.ellipse(0, 0, w / 2, h / 2, 0, 0, 2 * Math.PI);
  else g.rect(-w / 2, -h / 2, w, h);
  g.clip();
  try {
    if (state._isProbe || shape.startsWith('black')) blacken(g);
    else if (shape.startsWith('blur')) _drawCensorBlur(g, censor, w, h);
    else drawBlocks(g, censor, w, h);
  } catch (error) {
    // What can't be read can't be made unrecognisable, and must not be seen either.
    console.warn('censor:', error);
    blacken(g);
  }
  g.restore();
}

/** Fills whatever the surface is clipped to. */
function blacken(g: Ctx): void {
  g.resetTransform();
  g.filter = 'none';
  g.fillStyle = '#000';
  g.fillRect(0, 0, g.canvas.width, g.canvas.height);
}

/** The upright box around a field of `w` × `h` about the origin, cut to the surface; null when outside. */
function surfaceArea(g: Ctx, w: number, h: number): Area | null {
  const { a, b, c, d, e, f } = g.getTransform();
  const { width, height } = g.canvas;
  const reachX = (Math.abs(a) * w + Math.abs(c) * h) / 2;
  const reachY = (Math.abs(b) * w + Math.abs(d) * h) / 2;
  const x = Math.floor(clamp(e - reachX, 0, width));
  const y = Math.floor(clamp(f - reachY, 0, height));
  const right = Math.ceil(clamp(e + reachX, 0, width));
  const bottom = Math.ceil(clamp(f + reachY, 0, height));
  return right > x && bottom > y ? { x, y, w: right - x, h: bottom - y } : null;
}

const blocksBuffer = workBuffer();

/** The blocks are square and turn with the field. */
function drawBlocks(g: Ctx, { pixels, bw }: CensorSpec, w: number, h: number): void {
  const area = surfaceArea(g, w, h);
  if (!area) return;
  const columns = Math.max(4, Math.round(pixels || DEFAULT_BLOCKS));
  const rows = Math.max(2, Math.round((h / w) * columns));
  const below = pictureBelow(g, area);
  const blocks = blocksBuffer(columns, rows);
  // Less would skip most pixels, and the blocks would flicker.
  blocks.imageSmoothingQuality = 'high';
  if (bw) blocks.filter = 'grayscale(1) contrast(1.1)';
  // Blocks that mostly lie outside the frame would stay empty.
  blocks.drawImage(below, 0, 0, columns, rows);
  blocks.scale(columns / w, rows / h);
  blocks.translate(w / 2, h / 2);
  const { a, b, c, d, e, f } = g.getTransform().inverse();
  blocks.transform(a, b, c, d, e, f);
  blocks.drawImage(below, area.x, area.y);
  makeOpaque(blocks);
  g.imageSmoothingEnabled = false;
  g.drawImage(blocks.canvas, -w / 2, -h / 2, w, h);
}

const blurBuffer = workBuffer();

function _drawCensorBlur(g: Ctx, censor: CensorSpec, w: number, h: number): void {
  const radius = censorBlurPx(censor, w, h);
  // The surroundings are blurred into the field, else its rim would stay sharp.
  const margin = 2 * BLUR_REACH * radius;
  const area = surfaceArea(g, w + margin, h + margin);
  if (!area) return;
  const surfaceRadius = surfPx(g, radius);
  const pixel = reduction(surfaceRadius);
  const blurred = blurBuffer(area.w / pixel, area.h / pixel);
  blurred.imageSmoothingQuality = 'high';
  const { width, height } = blurred.canvas;
  blurred.drawImage(pictureBelow(g, area), 0, 0, width, height);
  blurSurface(blurred, surfaceRadius / pixel);
  makeOpaque(blurred);
  g.resetTransform();
  if (censor.bw) g.filter = 'grayscale(1)';
  g.drawImage(blurred.canvas, area.x, area.y, area.w, area.h);
}
