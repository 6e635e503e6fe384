// Reads the number in a picture of digits.
import { _mergeClose, isDigit, isFragment, isPoint } from './glyphs';
import { _evalHyp } from './hypothesis';
import { binarize, binarizeLocal, gray } from './ink';
import { segment } from './segment';
import type { DigitGlyph, DigitReadResult, DigitTemplate, Pixels } from './types';

/** Below it the picture is one flat patch. */
const LEAST_CONTRAST = 0.35;
/** Of groupings that score so much alike, the one with the fewest digits is right: pieces of a digit match too. */
const ALIKE = 0.02;

/** Without fragments, and without points at the ends, where they mean nothing. */
function whole(glyphs: DigitGlyph[]): DigitGlyph[] {
  const kept = glyphs.filter((glyph) => !isFragment(glyph));
  return kept.slice(
    kept.findIndex((glyph) => !isPoint(glyph)),
    kept.findLastIndex((glyph) => !isPoint(glyph)) + 1,
  );
}

const isSame = (a: DigitGlyph[], b: DigitGlyph[]): boolean =>
  a.length === b.length && a.every(({ x0, x1 }, i) => x0 === b[i].x0 && x1 === b[i].x1);

export function readMask(
  mask: Uint8Array,
  w: number,
  h: number,
  templates: DigitTemplate[],
): DigitReadResult {
  const segmentation = segment(mask, w, h);
  const { glyphs, ctx } = segmentation;
  const groupings = [whole(glyphs)];
  if (!groupings[0].some(isDigit)) return { ok: false, why: 'noDigits', n: 0 };
  for (const t of ctx ? [0.1, 0.18] : []) {
    const merged = whole(_mergeClose(ctx!, glyphs, t));
    if (!isSame(merged, groupings.at(-1)!)) groupings.push(merged);
  }
  const results = groupings.map((grouping) => _evalHyp(grouping, segmentation, templates));
  const read = results.filter((result) => result.ok);
  const best = Math.min(...read.map(({ score }) => score));
  const [chosen = results[0]] = read
    .filter(({ score }) => score <= best + ALIKE)
    .sort((a, b) => a.n - b.n || a.score - b.score);
  return chosen;
}

/** Rather no number than a wrong one: neighbouring frames fill gaps. `w` and `h` in pixels. */
export function read(pixels: Pixels, w: number, h: number, templates: DigitTemplate[]): DigitReadResult {
  if (!templates.length || !w || !h) return { ok: false, why: 'empty' };
  const { g, thr, eta } = gray(pixels, w, h);
  if (eta < LEAST_CONTRAST) return { ok: false, why: 'contrast' };
  const result = readMask(binarize(g, w, h, thr), w, h, templates);
  if (result.ok || result.why !== 'noDigits') return result;
  // Glare may flood half the picture. Never for uncertain digits: it would bring out the unlit segments of an LCD.
  const rescued = readMask(binarizeLocal(g, w, h), w, h, templates);
  return rescued.ok ? rescued : result;
}
