// Small pictures that motion effects and overlays spread over a clip; made on first use and kept.
import { surfScale, workBuffer } from '../../base/surface';
import { disc } from '../particles/scene';
import type { Ctx } from '../types';

const NOISE_TILES = 4;
const NOISE_SIZE = 256;
/** Size of a grain in project pixels: as in a film that was scanned well. */
const GRAIN = 2;

/** Pixels in one unit of a pattern, which stays sharp in a film with twice the project's pixels. */
const PATTERN_DETAIL = 2;

let noiseTiles: HTMLCanvasElement[] | undefined;
let dots: CanvasPattern | undefined;

function noise(): HTMLCanvasElement {
  const g = workBuffer()(NOISE_SIZE, NOISE_SIZE);
  const pixels = g.createImageData(NOISE_SIZE, NOISE_SIZE);
  for (let i = 0; i < pixels.data.length; i += 4) {
    pixels.data.fill(100 + 100 * Math.random(), i, i + 3);
    pixels.data[i + 3] = 255;
  }
  g.putImageData(pixels, 0, 0);
  return g.canvas;
}

/** Grey film grain; there are four tiles, and `i` counts on beyond them. */
function _noiseTile(i: number): HTMLCanvasElement {
  noiseTiles ??= Array.from({ length: NOISE_TILES }, noise);
  return noiseTiles[i % NOISE_TILES];
}

/** The tile repeated without a seam. On small surfaces the grains are larger, or they would vanish. */
export function grainPattern(g: Ctx, i: number): CanvasPattern {
  const pattern = g.createPattern(_noiseTile(i), 'repeat')!;
  pattern.setTransform(new DOMMatrix().scale(Math.max(GRAIN, 1 / surfScale(g))));
  return pattern;
}

/** A halftone grid, grey on white: two dots in every square of ten units. */
export function _dotPattern(g: Ctx): CanvasPattern {
  if (dots) return dots;
  const tile = workBuffer()(10 * PATTERN_DETAIL, 10 * PATTERN_DETAIL);
  tile.scale(PATTERN_DETAIL, PATTERN_DETAIL);
  tile.fillStyle = '#fff';
  tile.fillRect(0, 0, 10, 10);
  tile.fillStyle = '#555';
  for (const middle of [2.5, 7.5]) disc(tile, middle, middle, 2);
  dots = g.createPattern(tile.canvas, 'repeat')!;
  dots.setTransform(new DOMMatrix().scale(1 / PATTERN_DETAIL));
  return dots;
}

/** Fills the rectangle around the origin; the texture's opacity takes the place of the clip's. */
export function layTexture(
  g: Ctx,
  dw: number,
  dh: number,
  texture: CanvasPattern,
  alpha: number,
  blend: GlobalCompositeOperation,
): void {
  g.save();
  g.filter = 'none';
  g.globalAlpha = alpha;
  // Evens out a texture that is finer than the surface's pixels.
  if (surfScale(g) < 1) g.imageSmoothingQuality = 'medium';
  g.globalCompositeOperation = blend;
  g.fillStyle = texture;
  g.fillRect(-dw / 2, -dh / 2, dw, dh);
  g.restore();
}

/** Between them, in units of the current transform, lies all that is on the surface. */
function seenRows(g: Ctx): { top: number; bottom: number } {
  const { width, height } = g.canvas;
  const toUnits = g.getTransform().inverse();
  const rows = [0, width].flatMap((x) => [0, height].map((y) => toUnits.transformPoint({ x, y }).y));
  return { top: Math.min(...rows), bottom: Math.max(...rows) };
}

/** Units between dark lines, and their thickness. */
const SCAN_STEP = 6;
const SCAN_LINE = 2;

/** Dark lines over the rectangle around the origin. As rectangles they are drawn many times faster than as a texture. */
export function layScanLines(g: Ctx, dw: number, dh: number, alpha: number): void {
  g.save();
  g.filter = 'none';
  g.globalAlpha = alpha;
  g.fillStyle = 'rgb(0 0 0 / 0.55)';
  const seen = seenRows(g);
  const [begin, end] = [Math.max(-dh / 2, seen.top), Math.min(dh / 2, seen.bottom)];
  for (let y = Math.floor(begin / SCAN_STEP) * SCAN_STEP; y < end; y += SCAN_STEP) {
    const top = Math.max(y, -dh / 2);
    g.fillRect(-dw / 2, top, dw, Math.max(0, Math.min(y + SCAN_LINE, dh / 2) - top));
  }
  g.restore();
}
