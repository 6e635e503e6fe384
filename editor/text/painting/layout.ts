// Where the lines of a text stand around its middle, and each letter in them.
import { radians } from '../../base/values/numbers';
import type { TextData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { drawnFamily } from '../fonts/drawn-family';

/** What is drawn in one go: a line, or a letter that moves by itself. */
export interface Piece {
  text: string;
  /** Its left edge. */
  x: number;
  /** The middle of its height. */
  y: number;
  width: number;
  /** How far its letters reach out of that box. */
  swash: number;
  /** Its number among the lines or letters of the whole text, and that of its word. */
  i: number;
  word: number;
}

export interface Layout {
  lines: Piece[];
  width: number;
  height: number;
}

/** What digits in cells of equal width need. */
interface Tabular {
  /** Width of the widest digit. */
  dw: number;
  /** Letter spacing. */
  ls: number;
}

export const fontOf = ({ italic, bold, size, font }: TextData): string =>
  `${italic ? 'italic ' : ''}${bold ? 'bold ' : ''}${size}px ${drawnFamily(font)}`;

export function setFont(g: Ctx, t: TextData): void {
  g.font = fontOf(t);
  g.textBaseline = 'middle';
  g.textAlign = 'left';
  g.letterSpacing = `${t._tabular ? 0 : t.letterSpacing}px`;
}

/** How far the letters lean to the right, in heights. */
export const lean = ({ skew }: TextData): number => Math.tan(radians(skew));

/** Sets the font and leans what is drawn from now on. */
export function enter(g: Ctx, t: TextData): void {
  setFont(g, t);
  g.transform(1, 0, -lean(t), 1, 0, 0);
}

export const _isDigit = (char: string): boolean => char >= '0' && char <= '9' && char.length === 1;

/** For the font that is set. */
export function _tabInfo(g: Ctx, t: Partial<TextData>): Tabular {
  const spacing = g.letterSpacing;
  g.letterSpacing = '0px';
  const dw = Math.max(...Array.from('0123456789', (digit) => g.measureText(digit).width));
  g.letterSpacing = spacing;
  return { dw, ls: t.letterSpacing ?? 0 };
}

export function _tabWidth(g: Ctx, text: string, { dw, ls }: Tabular): number {
  const chars = [...text];
  const widths = chars.map((char) => (_isDigit(char) ? dw : g.measureText(char).width));
  return widths.reduce((sum, width) => sum + width, 0) + ls * Math.max(0, chars.length - 1);
}

function measure(g: Ctx, t: TextData, text: string, tabular?: Tabular): Pick<Piece, 'width' | 'swash'> {
  if (!text) return { width: 0, swash: 0 };
  const drawn = g.measureText(text);
  // Canvases leave the letter spacing behind the last letter too, which would shift centred lines.
  const width = tabular ? _tabWidth(g, text, tabular) : drawn.width - (t._tabular ? 0 : t.letterSpacing);
  const swash = Math.max(
    0,
    drawn.actualBoundingBoxLeft,
    drawn.actualBoundingBoxRight - width,
    drawn.actualBoundingBoxAscent - t.size / 2,
    drawn.actualBoundingBoxDescent - t.size / 2,
  );
  return { width, swash };
}

const linesOf = ({ content, uppercase }: TextData): string[] =>
  (uppercase ? content.toUpperCase() : content).split('\n');

/** The font must be set. */
export function layOut(g: Ctx, t: TextData): Layout {
  const tabular = t._tabular ? _tabInfo(g, t) : undefined;
  const measured = linesOf(t).map((text) => ({ text, ...measure(g, t, text, tabular) }));
  const width = measured.reduce((widest, line) => Math.max(widest, line.width), 0);
  const pitch = t.size * t.lineHeight;
  const room = { left: 0, right: 1 }[t.align] ?? 0.5;
  const lines = measured.map((line, i) => ({
    ...line,
    x: -width / 2 + (width - line.width) * room,
    y: (i - (measured.length - 1) / 2) * pitch,
    i,
    word: 0,
  }));
  return { lines, width, height: lines.length * pitch };
}

/** Whether something of what is drawn within `reach` px around the line may lie on the surface. */
export function sightOf(g: Ctx, reach: number): (line: Piece) => boolean {
  const { width, height } = g.canvas;
  const toText = g.getTransform().inverse();
  const corners = [0, width].flatMap((x) => [0, height].map((y) => toText.transformPoint({ x, y })));
  const [xs, ys] = [corners.map(({ x }) => x), corners.map(({ y }) => y)];
  return ({ x, y, width, swash }) =>
    x - swash - reach < Math.max(...xs) &&
    x + width + swash + reach > Math.min(...xs) &&
    y - swash - reach < Math.max(...ys) &&
    y + swash + reach > Math.min(...ys);
}

const letters = new Intl.Segmenter(undefined, { granularity: 'grapheme' });

/** These are written from the right, and many of them joined. */
const FROM_THE_RIGHT =
  /[\p{Script=Hebrew}\p{Script=Arabic}\p{Script=Syriac}\p{Script=Thaana}\p{Script=Nko}]/u;

/** In a longer line nobody follows a single letter. */
const MOST_LETTERS = 400;

const isBlank = (text: string): boolean => text.trim() === '';

/** The letters of each line; a line that can't be taken apart is one letter. */
export function lettersOf(g: Ctx, t: TextData, { lines }: Layout): Piece[][] {
  const tabular = t._tabular && _tabInfo(g, t);
  let i = 0;
  let word = -1;
  return lines.map((line) => {
    if (isBlank(line.text)) return [];
    if (line.text.length > MOST_LETTERS || FROM_THE_RIGHT.test(line.text))
      return [{ ...line, i: i++, word: ++word }];
    const pieces: Piece[] = [];
    let isWithin = false;
    for (const { segment: text, index } of letters.segment(line.text)) {
      const wasWithin = isWithin;
      isWithin = !isBlank(text);
      if (!isWithin) continue;
      if (!wasWithin) word++;
      const before = line.text.slice(0, index);
      const size = measure(g, t, text);
      let { x } = line;
      if (tabular) {
        const cell = _isDigit(text) ? tabular.dw : size.width;
        x += _tabWidth(g, before, tabular) + (before ? tabular.ls : 0) + (cell - size.width) / 2;
        // Letters that are drawn together may stand closer.
      } else x += g.measureText(before + text).width - g.measureText(text).width;
      pieces.push({ text, x, y: line.y, ...size, i: i++, word });
    }
    return pieces;
  });
}
