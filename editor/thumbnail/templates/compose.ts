// What compositions are written with: the two formats, the parts of a title, and short ways to make elements.
import { colorHex, parseColor } from '../../base/values/colours';
import { I18N, type TextKey } from '../../i18n/i18n';
import type { TextData } from '../../model/types';
import { TextClips } from '../../text/text-clips';
import { FORMATS } from '../document/format';
import type { Colours, FitRule, ThumbElement } from '../document/types';
import { _styledH } from '../drawing/boxes';
import { FONT } from '../drawing/texts';
import { _fitStyled, resize } from './fit';
import type { Compose } from './types';

/** Size, middle, and how wide a title may be. */
export function _geom(V: boolean): { W: number; H: number; cx: number; w: number } {
  const { w: W, h: H } = FORMATS[V ? 'short' : 'yt'];
  return { W, H, cx: W / 2, w: V ? 900 : 1100 };
}

/** "TEST | ONE MONTH LATER" has two. */
export const _parts = (title: string): string[] =>
  title
    .split(/[|\n]/)
    .map((part) => part.trim())
    .filter(Boolean);

export const mainPart = (title: string): string => _parts(title)[0] ?? I18N.t('thumb.titlePlaceholder');

/** What follows the first part, or the template's own words. */
export const strapOf = (title: string, badge: TextKey): string =>
  _parts(title).slice(1).join(' • ') || I18N.t(badge);

const rest = { scale: 1, rotate: 0 };

type Turned = Partial<Pick<ThumbElement, 'rotate' | 'opacity' | 'twin'>>;

export function _styled(
  content: string,
  x: number,
  y: number,
  style: Partial<TextData>,
  more: Turned = {},
): ThumbElement<'styled'> {
  const t = TextClips.makeTextData({ ...style, y: 0 });
  Object.assign(t, { content, reveal: { ...t.reveal, type: 'none' } });
  return { type: 'styled', x, y, ...rest, t, ...more };
}

/** As large as the rule lets it be, with outlines that are meant for its largest letters; `_stack` gives it its height in the picture. */
export function fitted(
  words: string,
  x: number,
  style: Partial<TextData>,
  fit: FitRule,
  more: Turned = {},
): ThumbElement<'styled'> {
  const { text, size } = _fitStyled(words, style, fit);
  const element = { ..._styled(text, x, 0, { ...style, size: fit.size }, more), fit: { ...fit, words } };
  resize(element.t, size);
  return element;
}

/** Puts them under each other around a height, and answers where the block begins and ends. */
export function _stack(
  elements: ThumbElement<'styled'>[],
  cy: number,
  gap: number,
): { top: number; bottom: number } {
  const heights = elements.map(_styledH);
  const total = heights.reduce((sum, height) => sum + height, gap * (elements.length - 1));
  let top = cy - total / 2;
  for (const [i, element] of elements.entries()) {
    element.y = top + heights[i] / 2;
    top += heights[i] + gap;
  }
  return { top: cy - total / 2, bottom: cy + total / 2 };
}

export const _text = (more: Partial<ThumbElement<'text'>> & { content: string }): ThumbElement<'text'> => ({
  type: 'text',
  x: 640,
  y: 360,
  ...rest,
  size: 96,
  font: FONT,
  color: '#ffffff',
  gradient: '',
  stroke: '#000000',
  strokeW: 6,
  shadow: true,
  uppercase: false,
  ...more,
});

type Place = [x: number, y: number, w: number, h: number];

export const scrim = (
  dir: ThumbElement<'scrim'>['dir'],
  color: string,
  [from, to]: [number, number],
  [x, y, w, h]: Place,
): ThumbElement => ({ type: 'scrim', x, y, w, h, ...rest, dir, color, from, to });

/** Over the whole picture. */
export function fullScrim(
  V: boolean,
  dir: ThumbElement<'scrim'>['dir'],
  color: string,
  strength: [number, number],
): ThumbElement {
  const { W, H, cx } = _geom(V);
  return scrim(dir, color, strength, [cx, H / 2, W, H]);
}

export const bar = (
  color: string,
  [x, y, w, h]: Place,
  more: Partial<ThumbElement<'rect'>> = {},
): ThumbElement => ({ type: 'rect', x, y, w, h, ...rest, color, lineW: 0, fill: color, ...more });

/** Written so that a colour field can show it. */
export function translucent(colour: string, alpha: number): string {
  const [r, g, b] = parseColor(colour)!;
  return colorHex(r, g, b, alpha);
}

/** A decoration at rest. */
export const deco = <E extends Omit<ThumbElement, 'scale' | 'rotate'>>(element: E & Turned): ThumbElement =>
  ({ ...rest, ...element }) as unknown as ThumbElement;

/** One composition for both formats; `V` is the upright one. */
export const inBoth = (
  build: (title: string, colours: Colours, V: boolean) => ThumbElement[],
): Record<'build' | 'buildV', Compose> => ({
  build: (title, colours) => build(title, colours, false),
  buildV: (title, colours) => build(title, colours, true),
});

/** Of a title's look. */
export const shadow = (shadowColor: string, shadowBlur: number, shadowY: number): Partial<TextData> => ({
  shadow: true,
  shadowColor,
  shadowBlur,
  shadowY,
});
