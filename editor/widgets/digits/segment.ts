// Parts a mask into digits, decimal points and fragments.
import { _cuts, _features, _rows, heightOf, median, widthOf } from './glyphs';
import { digitLine } from './line';
import type { Box, DigitGlyph, SegmentContext, Segmentation, Upright } from './types';

/** Rows below which a digit can't be told. */
const LEAST_HEIGHT = 6;

/** Columns with ink side by side. */
function runsOf(ctx: SegmentContext): Box[] {
  const runs: Box[] = [];
  for (let x = 0; x < ctx.w2; x++) {
    if (!ctx.colCnt[x]) continue;
    const x0 = x;
    while (x + 1 < ctx.w2 && ctx.colCnt[x + 1]) x++;
    runs.push({ x0, x1: x, ..._rows(ctx, x0, x) });
  }
  return runs;
}

/** Digits that touch make one run, which is wider than its neighbours or than any digit. */
function cutWide(ctx: SegmentContext, runs: Box[]): Box[] {
  const { hd } = ctx;
  const isTall = (run: Box): boolean => heightOf(run) >= 0.6 * hd;
  // Without the narrow 1, beside which a 0 would look wide.
  const widths = runs.filter((run) => isTall(run) && widthOf(run) >= 0.4 * hd).map(widthOf);
  return runs.flatMap((run) => {
    const width = widthOf(run);
    const typical = median(widths.filter((other) => other !== width));
    const isKnown = typical > 0.3 * hd;
    const isWide = isKnown ? width > 1.7 * typical && width > 0.9 * hd : width > 1.4 * hd;
    if (!isTall(run) || !isWide) return run;
    const n = Math.max(2, Math.round(width / (isKnown ? 1.05 * typical : 0.62 * hd)));
    return _cuts(ctx, run.x0, run.x1, n).map(([x0, x1]) => ({ x0, x1, ..._rows(ctx, x0, x1) }));
  });
}

function glyphsOf(ctx: SegmentContext, pieces: Box[]): DigitGlyph[] {
  const { hd } = ctx;
  const tall = pieces.filter((piece) => heightOf(piece) >= 0.6 * hd);
  if (!tall.length) return [];
  const middleOf = ({ y0, y1 }: Box): number => (y0 + y1) / 2;
  const middle = median(tall.map(middleOf));
  const bottom = Math.max(...tall.map(({ y1 }) => y1));
  return pieces.flatMap((piece): DigitGlyph | [] => {
    const [w, h] = [widthOf(piece), heightOf(piece)];
    const away = Math.abs(middleOf(piece) - middle);
    if (h <= 0) return [];
    // Another line of text would stand higher or lower.
    if (h >= 0.6 * hd) return away > 0.22 * hd ? [] : { ...piece, ..._features(ctx.m2, ctx.w2, piece) };
    const isSmall = h <= 0.3 * hd && w <= 0.35 * hd && w <= 2.2 * h && h <= 2.2 * w;
    if (isSmall && piece.y1 >= bottom - 0.12 * hd) return { ...piece, small: true };
    return away <= 0.6 * hd ? { ...piece, frag: true } : [];
  });
}

export function segment(mask: Uint8Array, w: number, h: number): Segmentation {
  const line = digitLine(mask, w, h);
  return line ? segmentLine(line) : { glyphs: [], hd: 0, shear: 0 };
}

export function segmentLine(line: Upright): Segmentation {
  const { m2, w2, shear } = line;
  const colCnt = new Int32Array(w2);
  for (let i = 0; i < m2.length; i++) colCnt[i % w2] += m2[i];
  const ctx: SegmentContext = { ...line, colCnt, hd: 0 };
  const runs = runsOf(ctx);
  ctx.hd = Math.max(...runs.map(heightOf));
  if (ctx.hd < LEAST_HEIGHT) return { glyphs: [], hd: ctx.hd, shear };
  return { glyphs: glyphsOf(ctx, cutWide(ctx, runs)), hd: ctx.hd, shear, ctx };
}
