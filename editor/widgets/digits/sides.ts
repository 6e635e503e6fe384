// Tells whether a picture shows only a part of a number: what is left may look like another one.
import { classify } from './classify';
import { type Component, components } from './components';
import { _mergeClose, heightOf, isDigit, widthOf } from './glyphs';
import { isNoise, pointsOf, upright } from './line';
import { segmentLine } from './segment';
import type { Box, DigitTemplate, Place, Upright } from './types';

/** Pixels around a picture that are looked at too: a digit on either side, a rim above and below. */
export const BESIDE = 80;
export const ABOVE = 8;
/** So far a digit that only touches a side reaches beyond it. */
const RIM = 4;
/** Pixels between the segments of one digit. */
const GAP = 3;
/** Of a number's height: so far beyond it other digits of its line may begin and end. Frames go on. */
const UNEVEN = 0.2;
/** Of its height: a 1 is thicker than the side of a frame, which looks like one. */
const THIN = 0.075;
/** Digits of any typeface are nearer to the templates, most letters aren't. */
const LIKE_DIGITS = 0.15;

/** The number with all ink that touches it; null when that goes on beyond the picture of `w` by `h` pixels. */
function whole(number: Box, line: Upright, w: number, h: number): Box | null {
  const all = { ...number };
  for (let y = number.y0 - GAP; y <= number.y1 + GAP; y++)
    for (let x = number.x0 - GAP; x <= number.x1 + GAP; x++) {
      if (!line.m2[y * line.w2 + x]) continue;
      const [column, row] = [x - line.begin[y] - BESIDE, y - ABOVE];
      if (Math.max(-column, column - w + 1, -row, row - h + 1) > RIM) return null;
      all.x0 = Math.min(all.x0, x);
      all.x1 = Math.max(all.x1, x);
      all.y0 = Math.min(all.y0, y);
      all.y1 = Math.max(all.y1, y);
    }
  const hasGrown = widthOf(all) > widthOf(number) || heightOf(all) > heightOf(number);
  return hasGrown ? whole(all, line, w, h) : all;
}

/** `mask` is the picture's with what lies around it; `w` and `h` are the picture's own. */
export function isPart(
  { x0, x1, y0, y1, line }: Place,
  mask: Uint8Array,
  w: number,
  h: number,
  templates: DigitTemplate[],
): boolean {
  const [allW, allH] = [w + 2 * BESIDE, h + 2 * ABOVE];
  const { lab, comps } = components(mask, allW, allH);
  const seen = comps.filter((comp) => !isNoise(comp, h));
  const lineOf = (kept: Component[]): Upright =>
    upright(pointsOf(kept, lab), allW, allH, line.shear, line.middle + ABOVE);
  const all = lineOf(seen);
  const off = all.begin[y0 + ABOVE] + BESIDE - line.begin[y0];
  const found = { x0: x0 + off, x1: x1 + off, y0: y0 + ABOVE, y1: y1 + ABOVE };
  const number = whole(found, all, w, h);
  if (!number) return true;

  const reach = UNEVEN * heightOf(number);
  const top = Math.max(0, number.y0 - reach);
  const bottom = Math.min(allH - 1, number.y1 + reach);
  const inLine = seen.filter((comp) => comp.y0 > top && comp.y1 < bottom);
  const { glyphs, ctx } = segmentLine(lineOf(inLine));
  if (!ctx) return false;
  const others = glyphs.filter((glyph) => glyph.x1 < number.x0 || glyph.x0 > number.x1);
  const digits = _mergeClose(ctx, others, 0.1).filter(isDigit);
  const before = digits.findLast((digit) => digit.x1 < number.x0);
  const after = digits.find((digit) => digit.x0 > number.x1);
  return [before, after].some((digit) => {
    if (!digit || classify(digit, templates).dist > LIKE_DIGITS) return false;
    const ink = ctx.colCnt.subarray(digit.x0, digit.x1 + 1).reduce((sum, count) => sum + count, 0);
    const width = Math.max(number.x1, digit.x1) - Math.min(number.x0, digit.x0) + 1;
    const gap = width - widthOf(number) - widthOf(digit);
    // The picture was marked around the whole number: what belongs to it fits in too.
    return ink > THIN * heightOf(digit) ** 2 && width <= w && gap <= heightOf(number);
  });
}
