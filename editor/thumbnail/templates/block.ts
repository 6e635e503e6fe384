// A title and its strap line, one above the other, as most templates have them.
import type { TextKey } from '../../i18n/i18n';
import type { TextData } from '../../model/types';
import type { ThumbElement } from '../document/types';
import { _geom, _stack, fitted, mainPart, strapOf } from './compose';

export type Style = Partial<TextData>;
type Styled = ThumbElement<'styled'>;

export const BLACK = '#000000';
export const WHITE = '#ffffff';

/** A value for the wide picture, and one for the upright one. */
export type Both = [wide: number, upright: number];

interface Line {
  style: Style;
  /** Of the title's width. */
  width?: number;
  size: Both;
  rotate?: number;
  /** To the right of the middle. */
  off?: Both;
}

interface Block {
  badge: TextKey;
  title: Line & { lines?: number };
  strap: Line;
  isStrapAbove?: boolean;
  /** How wide a title may be, where that isn't the format's usual. */
  room?: number;
  cy: Both;
  gap: Both;
}

interface Placed {
  title: Styled;
  /** In the order in which they stand and are drawn. */
  texts: Styled[];
  top: number;
  bottom: number;
}

/** Puts the title and its strap line around the block's middle. */
export function place(words: string, V: boolean, block: Block): Placed {
  const { cx, w } = _geom(V);
  const i = V ? 1 : 0;
  const room = block.room ?? w;
  const line = (text: string, { style, width = 1, size, rotate = 0, off }: Line, lines: number): Styled =>
    fitted(text, cx + (off?.[i] ?? 0), style, { width: room * width, size: size[i], lines }, { rotate });
  const title = line(mainPart(words), block.title, block.title.lines ?? (V ? 3 : 2));
  const strap = line(strapOf(words, block.badge), block.strap, 1);
  const texts = block.isStrapAbove ? [strap, title] : [title, strap];
  return { title, texts, ..._stack(texts, block.cy[i], block.gap[i]) };
}
