// Learns digits from a picture whose number the user has typed.
import { _cuts, _glyph, gapBetween, isDigit, widthOf } from './glyphs';
import { binarize, binarizeLocal, gray } from './ink';
import { limitLearned, pack } from './packed';
import { read } from './read';
import { segment } from './segment';
import { templates } from './templates';
import type {
  DigitCandidate,
  DigitTemplate,
  PackedDigitTemplate,
  Pixels,
  Render,
  SegmentContext,
} from './types';

/** As often neighbours are joined, or the widest digit is cut, to come to the right number of digits. */
const MOST_JOINS = 6;
const MOST_CUTS = 4;

/** The first of those for which `measure` is greatest; -1 without any. */
const indexOfMost = <T>(items: T[], measure: (item: T, i: number) => number): number => {
  const values = items.map(measure);
  return values.indexOf(Math.max(...values));
};

function joinPieces(digits: DigitCandidate[], wanted: number, ctx: SegmentContext): void {
  for (let i = 0; i < MOST_JOINS && digits.length > wanted; i++) {
    const left = indexOfMost(digits.slice(1), (right, left) => -gapBetween(digits[left], right));
    if (left < 0 || gapBetween(digits[left], digits[left + 1]) > 0.1 * ctx.hd) return;
    const joined = _glyph(ctx, digits[left].x0, digits[left + 1].x1);
    if (!joined || widthOf(joined) > 1.05 * ctx.hd) return;
    digits.splice(left, 2, joined);
  }
}

function cutWidest(digits: DigitCandidate[], wanted: number, ctx: SegmentContext): void {
  for (let i = 0; i < MOST_CUTS && digits.length < wanted; i++) {
    const widest = indexOfMost(digits, widthOf);
    const parts = _cuts(ctx, digits[widest].x0, digits[widest].x1, 2).map(([x0, x1]) => _glyph(ctx, x0, x1));
    if (!parts.every((part) => part !== null)) return;
    digits.splice(widest, 1, ...parts);
  }
}

/** Null when the picture doesn't show as many digits as were typed. */
function learn(pixels: Pixels, w: number, h: number, typed: string): DigitTemplate[] | null {
  const wanted = [...typed.replace(/\D/g, '')].map(Number);
  if (!wanted.length) return null;
  const { g, thr } = gray(pixels, w, h);
  for (const ink of [() => binarize(g, w, h, thr), () => binarizeLocal(g, w, h)]) {
    const { glyphs, ctx } = segment(ink(), w, h);
    const digits = glyphs.filter(isDigit);
    if (!digits.length || !ctx) continue;
    joinPieces(digits, wanted.length, ctx);
    cutWidest(digits, wanted.length, ctx);
    if (digits.length === wanted.length)
      return digits.map(({ f, a }, i) => ({ d: wanted[i], f, a, learned: true }));
  }
  return null;
}

type Lesson =
  | { ok: true; templates: PackedDigitTemplate[] }
  | { ok: false; why: 'count' }
  /** `got` was read in place of the typed number. */
  | { ok: false; why: 'verify'; got?: string };

/** Answers the new list of learned digits, once the picture reads with them as it should. */
export function teach(
  pixels: Pixels,
  w: number,
  h: number,
  typed: string,
  learned: PackedDigitTemplate[],
  render?: Render,
  wide?: Pixels,
): Lesson {
  const fresh = learn(pixels, w, h, typed);
  if (!fresh) return { ok: false, why: 'count' };
  const all = [...learned, ...fresh.map(pack)];
  const result = read(pixels, w, h, templates(all, render), wide);
  const expected = Number(typed.replace(',', '.').replace(/[^\d.]/g, ''));
  if (result.ok && result.value === expected) return { ok: true, templates: limitLearned(all) };
  return { ok: false, why: 'verify', got: result.ok ? result.text : undefined };
}
