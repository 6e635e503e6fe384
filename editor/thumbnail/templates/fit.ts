// Fits words into the room that a template has for them.
import type { TextData } from '../../model/types';
import type { FitRule, ThumbElement } from '../document/types';
import { lineWidth } from '../drawing/boxes';
import { boldFont, LINE_HEIGHT, shownLines } from '../drawing/texts';

/** How letters are set, as far as it changes their width. */
export interface Setting {
  font?: string;
  upper?: boolean;
  spacing?: number;
}

interface TitleFit {
  /** With its line breaks. */
  text: string;
  size: number;
  /** Missing for a title without words. */
  lines?: number;
}

const SMALLEST = 28;
const SMALLEST_LINE = 30;
/** Of its width; a line whose letters can't get smaller may stand out so far. */
const OVERHANG = 1.25;

/** Of the widest line. */
export const _measure = (content: string, size: number, { font, upper, spacing }: Setting): number =>
  lineWidth(shownLines(content, upper), boldFont(font, size), spacing);

/** The size at which all of it fits into one line. */
function _fitText(content: string, { width, size }: Omit<FitRule, 'lines'>, setting: Setting): number {
  const widthAt = (size: number): number => _measure(content.replaceAll('\n', ' '), size, setting);
  const wide = widthAt(size);
  if (wide <= width) return size;
  let fitting = Math.floor((size * width) / wide);
  // The space between letters doesn't shrink with them.
  while (fitting > SMALLEST_LINE && widthAt(fitting) > width) fitting--;
  return Math.max(SMALLEST_LINE, fitting);
}

/** Null when a word is wider than the line. */
function wrapped(words: string[], fits: (line: string) => boolean): string[] | null {
  const lines: string[] = [];
  for (const word of words) {
    const longer = lines.length > 0 ? `${lines.at(-1)} ${word}` : word;
    if (fits(longer)) lines.splice(-1, 1, longer);
    else if (fits(word)) lines.push(word);
    else return null;
  }
  return lines;
}

/** The largest letters with which the words need no more than so many lines. */
function _wrapFit(content: string, rule: FitRule, setting: Setting): TitleFit {
  const words = content.split(/\s+/).filter(Boolean);
  if (words.length === 0) return { text: content, size: rule.size };
  for (let { size } = rule; size >= SMALLEST; size -= 2) {
    const lines = wrapped(words, (line) => _measure(line, size, setting) <= rule.width);
    if (lines && lines.length <= rule.lines) return { text: lines.join('\n'), size, lines: lines.length };
  }
  return { text: content, size: _fitText(content, rule, setting), lines: 1 };
}

const MOST_LINES = 3;
const AT_WORST = 5;

/** Rather a line more than letters beyond the picture. */
function wrapWhole(content: string, rule: FitRule, setting: Setting): TitleFit {
  const fit = _wrapFit(content, rule, setting);
  const isWhole = _measure(fit.text, fit.size, setting) <= rule.width;
  return isWhole || rule.lines >= AT_WORST
    ? fit
    : wrapWhole(content, { ...rule, lines: rule.lines + 1 }, setting);
}

export const _blockH = ({ size, lines = 1 }: TitleFit): number => size * LINE_HEIGHT * lines;

/** No word is left alone in the last line when there is another way. */
function evened(fit: TitleFit, width: number, setting: Setting): TitleFit {
  for (let narrower = 0.95 * width; ; narrower *= 0.95) {
    const next = _wrapFit(fit.text, { width: narrower, size: fit.size, lines: fit.lines! }, setting);
    if (next.size < fit.size || next.lines !== fit.lines) return fit;
    fit = next;
  }
}

/** What doesn't fit into one line: more lines may hold larger letters, and are no higher together than `room`. */
function inLines(content: string, width: number, room: number, setting: Setting): TitleFit | undefined {
  const [best] = [2, MOST_LINES]
    .map((lines) => _wrapFit(content, { width, size: Math.floor(room / lines), lines }, setting))
    .filter(({ text, size }) => _measure(text, size, setting) <= width)
    .sort((a, b) => b.size - a.size);
  return best && best.lines! > 1 ? evened(best, width, setting) : best;
}

/** A title for one line is broken when it would else be cut off, or have smaller letters. */
export function _fitTitle(content: string, rule: FitRule, setting: Setting): TitleFit {
  const { width, size, lines, room = size } = rule;
  if (lines > 1) return wrapWhole(content, rule, setting);
  const line = { text: content, size: _fitText(content, rule, setting), lines: 1 };
  const isWhole = _measure(content, line.size, setting) <= width;
  const broken = inLines(content, width, room, setting);
  if (broken && (!isWhole || broken.size > line.size)) return broken;
  return isWhole ? line : wrapWhole(content, { ...rule, lines: MOST_LINES }, setting);
}

/** Of a width, what is left for letters in the look of the film's titles: their slant, depth and plate need room. */
function lettersWidth(width: number, { skew = 0, extrude = 0, bg, bgPad }: Partial<TextData>): number {
  return width / (1 + Math.abs(skew) / 60 + extrude + (bg ? 0.9 * (bgPad ?? 0.3) : 0));
}

export function _fitStyled(content: string, style: Partial<TextData>, rule: FitRule): TitleFit {
  const setting = { font: style.font, upper: style.uppercase, spacing: style.letterSpacing };
  const width = lettersWidth(rule.width, style);
  if (rule.lines > 1) return wrapWhole(content, { ...rule, width }, setting);
  const line = { text: content, size: _fitText(content, { ...rule, width }, setting), lines: 1 };
  const share = _measure(content, line.size, setting) / width;
  const broken = inLines(content, width, rule.size, setting);
  if (broken && (share > 1 || broken.size > line.size)) return broken;
  return share <= OVERHANG ? line : wrapWhole(content, { ...rule, width, lines: 2 }, setting);
}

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

/** Puts other words in the place of a template's. Who types line breaks has them where they are. */
export function _refit(element: ThumbElement<'text' | 'styled'>, words: string): void {
  const look = element.type === 'styled' ? element.t : element;
  const rule = element.fit;
  if (!rule) {
    look.content = words;
    return;
  }
  // One line may become two that are as high together.
  const { height = rule.lines > 1 ? look.size * look.content.split('\n').length : rule.size } = rule;
  element.fit = { ...rule, height };
  const setting = { font: look.font, upper: look.uppercase, spacing: look.letterSpacing };
  const width = element.type === 'styled' ? lettersWidth(rule.width, element.t) : rule.width;
  const fitted = (text: string, lines: number, most: number): TitleFit =>
    _wrapFit(text, { width, size: Math.min(rule.size, Math.floor(most)), lines }, setting);

  const typed = words.split('\n');
  if (typed.length > 1) {
    const sizes = typed.map((line) => fitted(line, 1, height / typed.length).size);
    look.content = words;
    resize(look, Math.min(...sizes));
    return;
  }
  const [best = fitted(words, MOST_LINES, rule.size)] = [1, 2, MOST_LINES]
    .map((lines) => fitted(words, lines, height / lines))
    .filter(({ text, size }) => _measure(text, size, setting) <= width)
    .sort((a, b) => b.size - a.size);
  look.content = best.text;
  resize(look, best.size);
}
