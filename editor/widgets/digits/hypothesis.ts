// Reads one way of grouping the glyphs as a number, after mending digits that were cut apart or stuck together.
import { type Classification, classify, isRead, isSure } from './classify';
import { _cuts, _glyph, gapBetween, heightOf, isDigit, isPoint, median, widthOf } from './glyphs';
import type {
  DecimalPoint,
  DigitCandidate,
  DigitGlyph,
  DigitReadResult,
  DigitTemplate,
  SegmentContext,
} from './types';

const MOST_DIGITS = 5;

type Digit = DigitCandidate & Classification;
type Item = Digit | DecimalPoint;

/** Of digits other than 1, which may be as narrow as they like. */
const typicalWidth = (items: Item[]): number =>
  median(items.filter((item) => isDigit(item) && !(item.d === 1 && isRead(item))).map(widthOf));

type Name = (glyph: DigitCandidate | null) => Digit | null;

/** The two or three digits that a wide one really is. */
function split(wide: Digit, typical: number, ctx: SegmentContext, name: Name): Digit[] | null {
  const width = widthOf(wide);
  if (width <= 0.85 * ctx.hd || (typical && width <= 1.45 * typical)) return null;
  for (const n of [2, 3]) {
    const parts = _cuts(ctx, wide.x0, wide.x1, n).map(([x0, x1]) => name(_glyph(ctx, x0, x1)));
    if (parts.every((part) => part && heightOf(part) >= 0.6 * ctx.hd && isSure(part)))
      return parts as Digit[];
  }
  return null;
}

/** The digit of which both are a part. */
function join(
  left: Item | undefined,
  right: Item | undefined,
  ctx: SegmentContext,
  name: Name,
): Digit | null {
  if (!left || !right || isPoint(left) || isPoint(right) || gapBetween(left, right) > 0.12 * ctx.hd)
    return null;
  const joined = name(_glyph(ctx, left.x0, right.x1));
  return joined && widthOf(joined) <= 1.1 * ctx.hd && isSure(joined) ? joined : null;
}

function mend(items: Item[], ctx: SegmentContext, name: Name): void {
  const typical = typicalWidth(items);
  for (let i = 0; i < items.length; i++) {
    const item = items[i];
    if (isPoint(item) || isRead(item)) continue;
    const parts = split(item, typical, ctx, name);
    if (parts) {
      items.splice(i, 1, ...parts);
      i += parts.length - 1;
      continue;
    }
    for (const left of [i, i - 1]) {
      const joined = join(items[left], items[left + 1], ctx, name);
      if (!joined) continue;
      items.splice(left, 2, joined);
      i = left;
      break;
    }
  }
}

/** One doubtful digit makes the whole number doubtful: without it 270 would be read as 7. */
export function _evalHyp(
  glyphs: DigitGlyph[],
  ctx: SegmentContext,
  templates: DigitTemplate[],
): DigitReadResult {
  const name: Name = (glyph) => glyph && { ...glyph, ...classify(glyph, templates) };
  const items = glyphs.flatMap((glyph): Item[] =>
    isDigit(glyph) ? [name(glyph)!] : isPoint(glyph) ? [glyph] : [],
  );
  mend(items, ctx, name);
  const digits = items.filter((item) => isDigit(item));
  const n = digits.length;
  if (n === 0) return { ok: false, why: 'noDigits', n };
  if (n > MOST_DIGITS) return { ok: false, why: 'tooMany', n };
  if (!digits.every(isRead)) return { ok: false, why: 'unsure', n };

  const typical = typicalWidth(items);
  let score = digits.reduce((sum, { dist }) => sum + dist, 0) / n;
  for (const digit of digits) {
    const share = typical ? widthOf(digit) / typical : 1;
    // A 1 as wide as the others is suspect; any other digit that narrow is only a piece of one.
    if (digit.d === 1) score += Math.max(0, share - 0.75) * 0.06;
    else if (share < 0.6) return { ok: false, why: 'fragment', n };
    else score += Math.max(0, 0.8 - share) * 0.12;
  }
  const shown = items.map((item) => (isPoint(item) ? '.' : item.d)).join('');
  // Only the first point counts.
  const text = shown.replace(/(?<=\..*)\./g, '');
  return {
    ok: true,
    value: Number(text),
    text,
    n,
    score,
    conf: Math.min(...digits.map(({ conf }) => conf)),
    dist: Math.max(...digits.map(({ dist }) => dist)),
    place: {
      x0: digits[0].x0,
      x1: digits[n - 1].x1,
      y0: Math.min(...digits.map(({ y0 }) => y0)),
      y1: Math.max(...digits.map(({ y1 }) => y1)),
      line: ctx,
    },
  };
}
