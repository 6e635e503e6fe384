// Reads the number in a picture of digits.
import { _mergeClose, isDigit, isFragment, isPoint, widthOf } from './glyphs';
import { _evalHyp } from './hypothesis';
import { binarize, binarizeLocal, channelsOf, gray, inkOf, isInkBright } from './ink';
import { segment } from './segment';
import { ABOVE, BESIDE, isPart } from './sides';
import type { DigitGlyph, DigitReadResult, DigitTemplate, Pixels } from './types';

/** Below it the picture is one flat patch. */
const LEAST_CONTRAST = 0.35;
/**
 * Of groupings that score so much alike, the one with the fewest digits is right, then the one that leaves out least:
 * pieces of a digit match too.
 */
const ALIKE = 0.02;
/** Other thresholds, on the way from the dark side of the picture to its bright one. */
const CHECKS = [0.25, 0.75];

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

function readMask(mask: Uint8Array, w: number, h: number, templates: DigitTemplate[]): DigitReadResult {
  const { glyphs, ctx } = segment(mask, w, h);
  const groupings = [whole(glyphs)];
  const left = [glyphs.filter(isFragment).length];
  if (!ctx || !groupings[0].some(isDigit)) return { ok: false, why: 'noDigits', n: 0 };
  for (const t of [0.1, 0.18]) {
    const merged = _mergeClose(ctx, glyphs, t);
    if (isSame(whole(merged), groupings.at(-1)!)) continue;
    groupings.push(whole(merged));
    left.push(merged.filter(isFragment).length);
  }
  const results = groupings.map((grouping) => _evalHyp(grouping, ctx, templates));
  const read = results.flatMap((result, i) => (result.ok ? { result, left: left[i] } : []));
  const best = Math.min(...read.map(({ result }) => result.score));
  const [chosen] = read
    .filter(({ result }) => result.score <= best + ALIKE)
    .sort((a, b) => a.result.n - b.result.n || a.left - b.left || a.result.score - b.result.score);
  if (!chosen) return results[0];
  // Some groupings join a digit with the beginning of a unit beside it.
  const places = read
    .filter(({ result }) => result.text === chosen.result.text)
    .map(({ result }) => result.place);
  const [place] = places.sort((a, b) => widthOf(a) - widthOf(b));
  return { ...chosen.result, place };
}

/**
 * Rather no number than a wrong one: neighbouring frames fill gaps. `w` and `h` in pixels; `wide` is the same picture
 * with what lies around it.
 */
export function read(
  pixels: Pixels,
  w: number,
  h: number,
  templates: DigitTemplate[],
  wide?: Pixels,
): DigitReadResult {
  if (!templates.length || !w || !h) return { ok: false, why: 'empty' };
  const { g, channel, thr, eta, sides } = gray(pixels, w, h);
  if (eta < LEAST_CONTRAST) return { ok: false, why: 'contrast' };
  type Ink = (levels: Uint8Array, w: number, h: number) => Uint8Array;
  const unlessPart = (result: DigitReadResult, ink: Ink): DigitReadResult => {
    if (!result.ok || !wide) return result;
    const [allW, allH] = [w + 2 * BESIDE, h + 2 * ABOVE];
    const mask = ink(channelsOf(wide, allW * allH)[channel], allW, allH);
    return isPart(result.place, mask, w, h, templates) ? { ok: false, why: 'unsure', n: result.n } : result;
  };
  const readAt = (threshold: number): DigitReadResult =>
    readMask(binarize(g, w, h, threshold), w, h, templates);
  const result = readAt(thr);
  if (result.ok) {
    // Glare and fading digits leave segments that are neither lit nor dark, which would make another number.
    const [dark, bright] = sides;
    const others = CHECKS.map((share) => readAt(dark + share * (bright - dark))).filter(({ ok }) => ok);
    const isSteady = others.length > 0 && others.every((other) => other.ok && other.text === result.text);
    if (!isSteady) return { ok: false, why: 'unsure', n: result.n };
    const isBright = isInkBright(g, w, h, thr);
    return unlessPart(result, (levels) => inkOf(levels, thr, isBright));
  }
  if (result.why !== 'noDigits') return result;
  // Glare may flood half the picture. Never for uncertain digits: it would bring out the unlit segments of an LCD.
  const rescued = readMask(binarizeLocal(g, w, h), w, h, templates);
  return rescued.ok ? unlessPart(rescued, binarizeLocal) : result;
}
