// A picture made ready for morphing: how far each place lies from its outline, and colours that go on outside of it.
import { workBuffer } from '../../base/surface';
import type { Ctx, Drawable } from '../../preview/types';
import { lastFew } from '../core/last-few';
import { fit, star } from '../core/pictures/kind';
import { _edt2d } from './distance';

export interface PreparedShape {
  /** Distance of each cell from the outline, in cells; negative inside. */
  sdf: Float32Array;
  /** Outside, the colours of the nearest parts of the shape. */
  rgba: Uint8ClampedArray;
}

/** A circle and a star, as long as no pictures are chosen. */
type Sample = 'a' | 'b';

const COLOURS = { a: ['#2fd4ff', '#1658ff'], b: ['#ffe14d', '#ff4d6d'] };

function drawSample(g: Ctx, which: Sample, N: number): void {
  g.translate(N / 2, N / 2);
  const fill = g.createLinearGradient(-0.4 * N, -0.4 * N, 0.4 * N, 0.4 * N);
  COLOURS[which].forEach((colour, i) => fill.addColorStop(i, colour));
  g.fillStyle = fill;
  if (which === 'b') star(g, 0.44 * N, 0.19 * N);
  else {
    g.beginPath();
    g.arc(0, 0, 0.36 * N, 0, 2 * Math.PI);
  }
  g.fill();
}

/** Of the grid, around a picture: its outline needs room. */
const MARGIN = 0.03;

const surface = workBuffer({ willReadFrequently: true });

function pixelsOf(source: Drawable | Sample, N: number): Uint8ClampedArray {
  const g = surface(N, N);
  g.imageSmoothingQuality = 'high';
  const room = (1 - 2 * MARGIN) * N;
  if (typeof source === 'string') drawSample(g, source, N);
  else fit(g, source, MARGIN * N, MARGIN * N, room, room, 'contain');
  return g.getImageData(0, 0, N, N).data;
}

/**
 * The means over `2 * r + 1` cells of each line; beyond its ends the last cell goes on. `next` leads to the next cell of
 * a line, `nextLine` to the next line.
 */
function blurLines(
  from: Float32Array,
  to: Float32Array,
  N: number,
  r: number,
  next: number,
  nextLine: number,
): void {
  for (let line = 0; line < N; line++) {
    for (let channel = 0; channel < 3; channel++) {
      const start = line * nextLine + channel;
      const end = start + (N - 1) * next;
      let sum = (r + 1) * from[start];
      for (let i = 1; i <= r; i++) sum += from[start + i * next];
      for (let i = start; i <= end; i += next) {
        to[i] = sum / (2 * r + 1);
        sum += from[Math.min(end, i + (r + 1) * next)] - from[Math.max(start, i - r * next)];
      }
    }
  }
}

/** The nearest colours would meet in hard lines, which shine through half-way. */
function _smoothOutside(rgba: Uint8ClampedArray, inside: Uint8Array, N: number, r: number): void {
  const colours = Float32Array.from(rgba);
  const across = new Float32Array(colours.length);
  blurLines(colours, across, N, r, 4, 4 * N);
  blurLines(across, colours, N, r, 4 * N, 4);
  for (let i = 0; i < inside.length; i++) {
    if (inside[i]) continue;
    for (let c = 4 * i; c < 4 * i + 3; c++) rgba[c] = colours[c];
  }
}

const OPAQUE = 255;
/** The square of the depth, in cells, from which on a shape keeps its own transparency. */
const DEEP = 6.25;
/** The square of the distance between neighbours. */
const NEXT = 2;

const MOST_SHAPES = 13;

export const _prepare = lastFew(MOST_SHAPES, (source: Drawable | Sample, N: number): PreparedShape => {
  const rgba = pixelsOf(source, N);
  const inside = new Uint8Array(N * N);
  for (let i = 0; i < inside.length; i++) inside[i] = rgba[4 * i + 3] < 128 ? 0 : 1;
  const sdf = new Float32Array(N * N).fill(N);
  if (!inside.includes(1)) return { sdf, rgba: rgba.fill(0) };

  const toShape = _edt2d(N, inside);
  const toEdge = _edt2d(
    N,
    inside.map((is) => 1 - is),
  );
  // How much of a cell the shape covers tells where in it the outline runs.
  const within = Float32Array.from(inside, (_, i) => 0.5 - rgba[4 * i + 3] / OPAQUE);
  for (let i = 0; i < inside.length; i++) {
    const { d2, near } = inside[i] ? toEdge : toShape;
    const isCut = Math.abs(within[i]) < 0.5 && d2[i] <= NEXT;
    if (isCut) sdf[i] = within[i];
    else sdf[i] = within[near[i]] + (inside[i] ? -1 : 1) * Math.sqrt(d2[i]);
  }
  for (let i = 0; i < inside.length; i++) {
    if (!inside[i]) rgba.copyWithin(4 * i, 4 * toShape.near[i], 4 * toShape.near[i] + 3);
    // At the edge the outline alone tells how much is seen.
    if (!inside[i] || toEdge.d2[i] <= DEEP) rgba[4 * i + 3] = OPAQUE;
  }
  _smoothOutside(rgba, inside, N, Math.max(1, Math.round(0.02 * N)));
  return { sdf, rgba };
});
