// Fits words into the room that a template has for them.
import type { TextData } from '../../model/types';
import type { FirstWords, Fit, FitRule, ThumbElement } from '../document/types';
import { lineWidth } from '../drawing/boxes';
import { boldFont, LINE_HEIGHT, shownLines } from '../drawing/texts';

/** How letters are set, as far as it changes their width. */
export interface Setting {
  font?: string;
  upper?: boolean;
  spacing?: number;
}

const settingOf = ({ font, uppercase, letterSpacing }: Partial<TextData>): Setting => ({
  font,
  upper: uppercase,
  spacing: letterSpacing,
});

interface TitleFit {
  /** With its line breaks. */
  text: string;
  size: number;
  lines: number;
}

const SMALLEST = 28;
const SMALLEST_LINE = 30;

/** Of the widest line. */
export const _measure = (content: string, size: number, { font, upper, spacing }: Setting): number =>
  lineWidth(shownLines(content, upper), boldFont(font, size), spacing);

/** The size at which all of it fits into one line. */
function _fitText(content: string, { width, size }: Omit<FitRule, 'lines'>, setting: Setting): number {
  const widthAt = (size: number): number => _measure(content, size, setting);
  const wide = widthAt(size);
  if (wide <= width) return size;
  let fitting = Math.floor((size * width) / wide);
  // The space between letters doesn't shrink with them.
  while (fitting > SMALLEST_LINE && widthAt(fitting) > width) fitting--;
  return Math.max(SMALLEST_LINE, fitting);
}

/** A word wider than the line has one of its own. */
function wrapped(words: string[], fits: (line: string) => boolean): string[] {
  const lines: string[] = [];
  for (const word of words) {
    const longer = lines.length > 0 ? `${lines.at(-1)} ${word}` : word;
    if (fits(longer)) lines.splice(-1, 1, longer);
    else lines.push(word);
  }
  return lines;
}

const wordsOf = (content: string): string[] => content.trim().split(/\s+/);

/** The largest letters with which the words need no more than so many lines, if there are any. */
function _wrapFit(content: string, rule: FitRule, setting: Setting): TitleFit | undefined {
  for (let { size } = rule; size >= SMALLEST; size -= 2) {
    const fits = (line: string): boolean => _measure(line, size, setting) <= rule.width;
    const lines = wrapped(wordsOf(content), fits);
    if (lines.length <= rule.lines && lines.every(fits))
      return { text: lines.join('\n'), size, lines: lines.length };
  }
  return undefined;
}

/** Rather more lines than letters beyond the picture. */
function wrapWhole(content: string, rule: FitRule, setting: Setting): TitleFit {
  const least = wrapped(wordsOf(content), (line) => _measure(line, SMALLEST, setting) <= rule.width);
  const lines = Math.max(rule.lines, least.length);
  const fit = _wrapFit(content, { ...rule, lines }, setting);
  return fit ?? { text: least.join('\n'), size: SMALLEST, lines: least.length };
}

const MOST_LINES = 3;

export const _blockH = ({ size, lines }: TitleFit): number => size * LINE_HEIGHT * lines;

/** No word is left alone in the last line when there is another way. */
function evened(fit: TitleFit, width: number, setting: Setting): TitleFit {
  for (let narrower = 0.95 * width; ; narrower *= 0.95) {
    const next = _wrapFit(fit.text, { width: narrower, size: fit.size, lines: fit.lines }, setting);
    if (!next || next.size < fit.size || next.lines !== fit.lines) return fit;
    fit = next;
  }
}

/** What doesn't fit into one line: more lines may hold larger letters, and are no higher together than `room`. */
function inLines(
  content: string,
  { width, size, room = size }: FitRule,
  setting: Setting,
): TitleFit | undefined {
  const [best] = [2, MOST_LINES]
    .map((lines) =>
      _wrapFit(content, { width, size: Math.min(size, Math.floor(room / lines)), lines }, setting),
    )
    .filter((fit) => fit !== undefined)
    .sort((a, b) => b.size - a.size);
  return best && best.lines > 1 ? evened(best, width, setting) : best;
}

/** Who types line breaks has them where they are; only a line that is too long for the smallest letters gets more. */
function asTyped(
  lines: string[],
  { width, size: largest, room = largest }: FitRule,
  setting: Setting,
): TitleFit {
  const size = Math.max(SMALLEST, Math.min(largest, Math.floor(room / lines.length)));
  const fits = lines.map((line) => wrapWhole(line, { width, size, lines: 1 }, setting));
  const text = fits.map((fit) => fit.text).join('\n');
  return { text, size: Math.min(...fits.map((fit) => fit.size)), lines: text.split('\n').length };
}

/** A title for one line is broken when it would else be cut off, or have smaller letters. */
export function _fitTitle(content: string, rule: FitRule, setting: Setting): TitleFit {
  if (rule.lines > 1) return wrapWhole(content, rule, setting);
  const typed = content.split('\n');
  if (typed.length > 1) return asTyped(typed, rule, setting);
  const line = { text: content, size: _fitText(content, rule, setting), lines: 1 };
  const isWhole = _measure(content, line.size, setting) <= rule.width;
  const broken = inLines(content, rule, setting);
  if (broken && (!isWhole || broken.size > line.size)) return broken;
  if (isWhole) return line;
  // What doesn't fit into its room is at least no higher than it must be.
  const size = rule.room ? SMALLEST : rule.size;
  return evened(wrapWhole(content, { ...rule, size, lines: 2 }, setting), rule.width, setting);
}

/** Of a width, what is left for letters in the look of the film's titles: their slant, depth and plate need room. */
function lettersWidth(width: number, { skew = 0, extrude = 0, bg, bgPad }: Partial<TextData>): number {
  return width / (1 + Math.abs(skew) / 60 + extrude + (bg ? 0.9 * (bgPad ?? 0.3) : 0));
}

export const _fitStyled = (content: string, style: Partial<TextData>, rule: FitRule): TitleFit =>
  _fitTitle(content, { ...rule, width: lettersWidth(rule.width, style) }, settingOf(style));

/** The colour of letters that are only outlines. */
export const HOLLOW = 'rgba(0,0,0,0)';

type Sized = Pick<TextData, 'size' | 'color'> & Partial<Pick<TextData, 'strokeW' | 'stroke2W'>>;

/** Outlines keep their share of the letters, which would else drown in them. */
export function resize(look: Sized, size: number): void {
  const share = look.color === HOLLOW ? 1 : size / look.size;
  look.size = size;
  if (look.strokeW) look.strokeW *= share;
  if (look.stroke2W) look.stroke2W *= share;
}

export type Worded = ThumbElement<'text' | 'styled'>;

/** The record that holds the words and their look. */
export const lookOf = (element: Worded): Pick<TextData, 'content' | 'size' | 'color'> & { font?: string } =>
  element.type === 'styled' ? element.t : element;

/** The words in the place that the first ones had: what stands around it has no room for higher ones. */
function inPlaceOf(
  first: FirstWords,
  fit: Fit,
  words: string,
  element: Worded,
): Pick<TitleFit, 'text' | 'size'> {
  const { room = first.size * first.text.split('\n').length } = fit;
  const rule = { width: fit.width, size: Math.min(fit.size, room), lines: 1, room };
  return element.type === 'styled'
    ? _fitStyled(words, element.t, rule)
    : _fitTitle(words, rule, settingOf(element));
}

/** Gives an element other words or another font. Who types line breaks has them where they are. */
export function _refit(element: Worded, words: string, font = lookOf(element).font): void {
  const look = lookOf(element);
  const { fit } = element;
  if (!fit) {
    Object.assign(look, { content: words, font });
    return;
  }
  const { first = { words: fit.words, font: look.font, text: look.content, size: look.size } } = fit;
  element.fit = { ...fit, words, first };
  look.font = font;
  const isFirst = words === first.words && font === first.font;
  const { text, size } = isFirst ? first : inPlaceOf(first, fit, words, element);
  look.content = text;
  resize(look, size);
}
