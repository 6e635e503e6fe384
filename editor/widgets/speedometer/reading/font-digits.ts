// Draws digits in the computer's fonts, from which the reader makes templates.
import { workBuffer } from '../../../base/surface';
import { _measureCtx } from '../../core/parts';
import type { Picture } from '../../digits/types';

const _fontOk = new Map<string, boolean>();

/** A font that isn't there is measured like the one that stands in for it. */
function measure(family: string): boolean {
  const g = _measureCtx();
  const widthIn = (font: string): number => {
    g.font = `64px ${font}`;
    return g.measureText('0123456789').width;
  };
  g.save();
  const isThere = ['monospace', 'serif'].some(
    (other) => Math.abs(widthIn(`"${family}", ${other}`) - widthIn(other)) > 0.5,
  );
  g.restore();
  return isThere;
}

/** Ask once the program's own fonts are loaded: the answer is kept. */
function _fontAvailable(family: string): boolean {
  const known = _fontOk.get(family) ?? measure(family);
  _fontOk.set(family, known);
  return known;
}

const SIDE = 96;
const digitBuffer = workBuffer({ alpha: false, willReadFrequently: true });

/** White on black; null when the font isn't there. The family stands in quotes. */
export function _renderDigit(char: string, font: string): Picture | null {
  const family = /"(.*)"/.exec(font)?.[1];
  if (family && !_fontAvailable(family)) return null;
  const g = digitBuffer(SIDE, SIDE);
  g.font = font;
  g.fillStyle = '#fff';
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  g.fillText(char, SIDE / 2, 50);
  return { data: g.getImageData(0, 0, SIDE, SIDE).data, w: SIDE, h: SIDE };
}
