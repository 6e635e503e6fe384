// The texts of charts. Each is drawn from a picture of itself, which is made once: shadows cost much.
import { clamp } from '../../../base/values/numbers';
import type { TextData } from '../../../model/types';
import type { Ctx } from '../../../preview/types';
import { drawAlone, restOn, type Rest } from '../../../text/painting/kept';
import { _isDigit, _tabInfo, _tabWidth, fontOf } from '../../../text/painting/layout';
import { missingText } from '../../../text/read';
import type { ChartSettings } from '../settings';

export type Align = 'left' | 'center' | 'right';

/** How far below its line the middle of a text lies, in sizes. */
const DROP = { top: 0.5, middle: 0, alphabetic: -0.36, bottom: -0.5 };

type Baseline = keyof typeof DROP;

/** Where a text stands and how it looks, besides its size. */
export interface TextLook {
  align?: Align;
  baseline?: Baseline;
  /** Fade by `globalAlpha` instead: each colour needs a picture of its own. */
  color?: string;
  bold?: boolean;
  /** Dark, for texts that stand on pictures. */
  outline?: boolean;
}

function styleOf(w: ChartSettings, size: number, { color, bold = true, outline }: TextLook = {}): TextData {
  return {
    ...missingText,
    font: w.font,
    size: Math.max(1, Math.round(size)),
    bold: bold && w.bold,
    color: color || w.textColor || '#ffffff',
    shadow: w.textShadow,
    shadowColor: 'rgba(0,0,0,0.55)',
    shadowBlur: 0.25,
    shadowY: 0.05,
    ...(outline && { stroke: 'rgba(0,0,0,0.88)', strokeW: Math.max(1.5, 0.2 * size) }),
  };
}

function setFont(g: Ctx, t: TextData): void {
  g.font = fontOf(t);
  g.letterSpacing = '0px';
}

export function measure(g: Ctx, w: ChartSettings, text: string, size: number, bold = true): number {
  setFont(g, styleOf(w, size, { bold }));
  return g.measureText(text).width;
}

/** The width of a number whose digits are all as wide as the widest. */
export function measureNumber(g: Ctx, w: ChartSettings, text: string, size: number, bold = true): number {
  const t = styleOf(w, size, { bold });
  setFont(g, t);
  return _tabWidth(g, text, _tabInfo(g, t));
}

/** Letters on their slow way between two pixels stay as sharp as standing ones when their pictures are larger. */
const SHARPNESS = 2;

function restOf(g: Ctx, { _rest = restOn(g) }: ChartSettings): Rest {
  return { scaleX: SHARPNESS * _rest.scaleX, scaleY: SHARPNESS * _rest.scaleY, isStill: false };
}

/** Accents reach out of the size of the letters. */
const SWASH = 0.25;

/** A part that is drawn in one go, from the text's left edge on. */
interface Part {
  text: string;
  x: number;
  width: number;
}

type Arrange = (g: Ctx, text: string, t: TextData) => { parts: Part[]; width: number };

const inOne: Arrange = (g, text) => {
  const { width } = g.measureText(text);
  return { parts: [{ text, x: 0, width }], width };
};

const inCells: Arrange = (g, text, t) => {
  const tabular = _tabInfo(g, t);
  let end = 0;
  const parts = text.split(/(\d)/).flatMap((part) => {
    const { width } = g.measureText(part);
    const cell = _isDigit(part) ? tabular.dw : width;
    end += cell;
    return part.trim() ? { text: part, x: end - (cell + width) / 2, width } : [];
  });
  return { parts, width: end };
};

const writer =
  (arrange: Arrange) =>
  (g: Ctx, w: ChartSettings, text: string, x: number, y: number, size: number, look: TextLook = {}): void => {
    const t = styleOf(w, size, look);
    setFont(g, t);
    const { parts, width } = arrange(g, text, t);
    const left = x - width * { left: 0, center: 0.5, right: 1 }[look.align ?? 'left'];
    const middle = y + DROP[look.baseline ?? 'middle'] * size;
    const rest = restOf(g, w);
    // The shadow of a letter would lie over the one before.
    for (const layer of t.shadow && parts.length > 1 ? [t, { ...t, shadow: false }] : [t]) {
      for (const part of parts) {
        const piece = { ...part, x: left + part.x, y: middle, swash: SWASH * t.size, i: 0, word: 0 };
        drawAlone(g, layer, [piece], rest);
      }
    }
  };

export const text = writer(inOne);

/** A text that counts: its digits have equal widths, so that nothing in it moves. */
export const number = writer(inCells);

/** Smaller letters can hardly be read; px. */
export const legible = ({ cw, ch }: ChartSettings): number => 0.02 * Math.min(cw, ch);

/** A single long name doesn't make all of them smaller than this against their usual size. */
const SMALLEST = 0.65;
/** How large two lines are against a single one. */
const IN_TWO = 0.8;
/** Distance of two lines, in sizes. */
const PITCH = 1.05;

const letters = new Intl.Segmenter(undefined, { granularity: 'grapheme' });

/** With an "…" in place of its end, if it's too wide. */
export function cut(g: Ctx, w: ChartSettings, text: string, width: number, size: number): string {
  const whole = measure(g, w, text, size);
  if (whole <= width) return text;
  const parts = Array.from(letters.segment(text), ({ segment }) => segment);
  const start = (length: number): string => `${parts.slice(0, length).join('').trimEnd()}…`;
  // A little more than letters of the usual width would fill.
  let length = Math.min(parts.length - 1, Math.ceil((parts.length * width) / whole) + 3);
  while (length > 1 && measure(g, w, start(length), size) > width) length--;
  return start(Math.max(1, length));
}

/** Two lines of nearly the same length if it's too wide for one. */
function linesOf(g: Ctx, w: ChartSettings, text: string, width: number, size: number): string[] {
  if (measure(g, w, text, size) <= width) return [text];
  const middle = text.length / 2;
  const away = ({ index }: RegExpExecArray): number => Math.abs(index - middle);
  const [nearest] = [...text.matchAll(/\s+/g)].sort((a, b) => away(a) - away(b));
  return nearest ? [text.slice(0, nearest.index), text.slice(nearest.index).trim()] : [text];
}

/** The size at which all names fit into a width, each on two lines at the most. Before it gets too small some are cut. */
export function sizeOfNames(g: Ctx, w: ChartSettings, names: string[], width: number, size: number): number {
  const inLines = names.map((name) => linesOf(g, w, name, width, size));
  const widest = Math.max(...inLines.flat().map((line) => measure(g, w, line, size)));
  const largest = inLines.some((lines) => lines.length > 1) ? IN_TWO * size : size;
  // Letters are drawn in whole sizes.
  return clamp(
    Math.floor((size * width) / widest),
    Math.min(largest, Math.max(legible(w), SMALLEST * size)),
    largest,
  );
}

/** The height of a name as `name` draws it. */
export const nameHeight = (g: Ctx, w: ChartSettings, name: string, width: number, size: number): number =>
  linesOf(g, w, name, width, size).length * PITCH * size;

/** A name within a width, on two lines if one isn't enough; `y` is the middle or the top of them all. */
export function name(
  g: Ctx,
  w: ChartSettings,
  name: string,
  x: number,
  y: number,
  width: number,
  size: number,
  look: TextLook = {},
): void {
  const lines = linesOf(g, w, name, width, size);
  const first = look.baseline === 'top' ? y : y - ((lines.length - 1) * PITCH * size) / 2;
  for (const [i, line] of lines.entries())
    text(g, w, cut(g, w, line, width, size), x, first + i * PITCH * size, size, look);
}
