// What the classic templates are made with.
import { I18N, type TextKey } from '../../../i18n/i18n';
import type { ThumbElement } from '../../document/types';
import { FONT } from '../../drawing/texts';
import { _text, deco } from '../compose';
import { _blockH, _fitTitle, _measure, resize, type Setting } from '../fit';
import type { Compose } from '../types';

type Look = Partial<ThumbElement<'text'>>;

export const PLAIN: Look = { stroke: '', strokeW: 0 };
export const outline = (stroke: string, strokeW: number): Look => ({ stroke, strokeW });
export const glow = (colour: string, glowSize: number): Look => ({ glow: colour, glowSize, shadow: false });

export interface Title {
  /** Of the letters, and the largest that they can have. */
  size: number;
  largest: number;
  /** The same for one line; for more, as high as they are together. */
  s: number;
  /** Of the widest line, and of all lines. */
  tw: number;
  bh: number;
  /** With the mark. */
  drawn: number;
  /** The outline of the `look` is meant for the largest letters. */
  at(x: number, y: number, look: Look): ThumbElement;
}

/** Fitted as it is drawn; `mark` stands before it and isn't measured. */
export function titleOf(
  words: string,
  [width, size, lines, room]: [number, number, number, number?],
  setting: Setting = {},
  mark = '',
): Title {
  const { font = FONT, upper = false, spacing = 0 } = setting;
  const rule = { width, size, lines };
  const fit = _fitTitle(words, { ...rule, room }, { font, upper, spacing });
  const base = { font, uppercase: upper, letterSpacing: spacing, content: mark + fit.text };
  return {
    size: fit.size,
    largest: size,
    s: fit.size * fit.lines,
    tw: _measure(fit.text, fit.size, { font, upper, spacing }),
    bh: _blockH(fit),
    drawn: _measure(mark + fit.text, fit.size, { font, upper, spacing }),
    at(x, y, look) {
      const element = _text({ ...base, size, fit: { ...rule, words: mark + words }, x, y, ...look });
      resize(element, fit.size);
      return element;
    },
  };
}

export const CAPS: Setting = { upper: true };

/** Small words of the template's own. */
export const badge = (
  key: TextKey,
  x: number,
  y: number,
  size: number,
  color: string,
  { mark = '', ...more }: Look & { mark?: string } = {},
) =>
  _text({
    content: mark + I18N.t(key),
    font: 'Bahnschrift',
    x,
    y,
    size,
    color,
    ...PLAIN,
    uppercase: true,
    ...more,
  });

export const panel = (
  [x, y, w, h]: [number, number, number, number],
  color: string,
  lineW: number,
  fill: string,
  more: Partial<ThumbElement<'rect'>> = {},
): ThumbElement => deco({ type: 'rect', x, y, w, h, color, lineW, fill, ...more });

export type Pair = Record<'build' | 'buildV', Compose>;
