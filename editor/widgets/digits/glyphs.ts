// Cuts the columns of a line of digits into glyphs, joins them, and measures their shapes.
import type { Box, DecimalPoint, DigitCandidate, DigitGlyph, Fragment, SegmentContext, Shape } from './types';

/** Cells of a digit's shape. */
export const GW = 16;
export const GH = 24;
/** Points looked at along each side of a cell. */
const POINTS = 4;

export const isDigit = (glyph: DigitGlyph): glyph is DigitCandidate => 'f' in glyph;
export const isPoint = (glyph: DigitGlyph): glyph is DecimalPoint => 'small' in glyph;
export const isFragment = (glyph: DigitGlyph): glyph is Fragment => 'frag' in glyph;

export const widthOf = ({ x0, x1 }: Box): number => x1 - x0 + 1;
export const heightOf = ({ y0, y1 }: Pick<Box, 'y0' | 'y1'>): number => y1 - y0 + 1;
/** Empty columns between two neighbours. */
export const gapBetween = (left: Box, right: Box): number => right.x0 - left.x1 - 1;

/** The upper one of the two in the middle; 0 without values. */
export const median = (values: number[]): number =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0;

/** A row or column of cells that ends up a little in its neighbours too. */
function spread(cells: Float32Array, step: number, length: number): Float32Array {
  return cells.map((value, i) => {
    const place = Math.floor(i / step) % length;
    const before = place > 0 ? cells[i - step] : 0;
    const after = place < length - 1 ? cells[i + step] : 0;
    return (before + 2 * value + after) / 4;
  });
}

/** Forgives a shift by part of a cell. */
const _blur = (cells: Float32Array): Float32Array => spread(spread(cells, 1, GW), GW, GH);

/** The box's ink on the grid: as high as the grid, and narrow digits stay narrow. */
export function _features(mask: Uint8Array, maskWidth: number, box: Box): Shape {
  const [w, h] = [widthOf(box), heightOf(box)];
  const width = Math.min(GW, (w * GH) / h);
  const left = (GW - width) / 2;
  const cells = new Float32Array(GW * GH);
  for (let row = 0; row < GH * POINTS; row++) {
    const y = box.y0 + Math.floor(((row + 0.5) / POINTS / GH) * h);
    for (let column = 0; column < GW * POINTS; column++) {
      const at = (column + 0.5) / POINTS - left;
      if (at < 0 || at >= width) continue;
      const x = box.x0 + Math.floor((at / width) * w);
      cells[Math.floor(row / POINTS) * GW + Math.floor(column / POINTS)] += mask[y * maskWidth + x];
    }
  }
  return { f: _blur(cells.map((hits) => hits / POINTS ** 2)), a: w / h };
}

/** The first and last row with ink in these columns; `y0` is the greater when there is none. */
export function _rows({ m2, w2, h }: SegmentContext, x0: number, x1: number): Pick<Box, 'y0' | 'y1'> {
  let [y0, y1] = [h, -1];
  for (let y = 0; y < h; y++)
    if (m2.subarray(y * w2 + x0, y * w2 + x1 + 1).includes(1)) {
      y0 = Math.min(y0, y);
      y1 = y;
    }
  return { y0, y1 };
}

export function _glyph(ctx: SegmentContext, x0: number, x1: number): DigitCandidate | null {
  if (x1 < x0) return null;
  const box = { x0, x1, ..._rows(ctx, x0, x1) };
  return box.y1 < 0 ? null : { ...box, ..._features(ctx.m2, ctx.w2, box) };
}

/** Parts columns into `n` ranges where least ink is; the columns of the cuts belong to none. */
export function _cuts({ colCnt, hd }: SegmentContext, x0: number, x1: number, n: number): [number, number][] {
  const reach = Math.max(1, Math.round(0.15 * hd));
  const ranges: [number, number][] = [];
  let from = x0;
  for (let k = 1; k < n; k++) {
    const ideal = x0 + Math.round(((x1 - x0 + 1) * k) / n);
    const first = Math.max(from + 2, ideal - reach);
    const last = Math.min(x1 - 2, ideal + reach);
    let cut = first <= last ? first : ideal;
    for (let x = first; x <= last; x++) if (colCnt[x] < colCnt[cut]) cut = x;
    ranges.push([from, cut - 1]);
    from = cut + 1;
  }
  return [...ranges, [from, x1]];
}

/** Joins neighbours that are at most `t` digit heights apart. */
export function _mergeClose(ctx: SegmentContext, glyphs: DigitGlyph[], t: number): DigitGlyph[] {
  const merged: DigitGlyph[] = [];
  for (const glyph of glyphs) {
    const last = merged.at(-1);
    const isClose =
      last &&
      !isPoint(last) &&
      !isPoint(glyph) &&
      gapBetween(last, glyph) <= t * ctx.hd &&
      glyph.x1 - last.x0 + 1 <= ctx.hd;
    const joined = isClose && _glyph(ctx, last.x0, glyph.x1);
    if (!joined) {
      merged.push(glyph);
      continue;
    }
    const isPiece = isFragment(last) && isFragment(glyph) && heightOf(joined) < 0.6 * ctx.hd;
    const { x0, x1, y0, y1 } = joined;
    merged[merged.length - 1] = isPiece ? { x0, x1, y0, y1, frag: true } : joined;
  }
  return merged;
}
