// Hands the painting and measuring of a widget to its kind.
import { workBuffers } from '../../base/surface';
import type { TextData } from '../../model/types';
import { inOneGo } from '../../preview/clip/blend';
import type { Ctx } from '../../preview/types';
import { readText } from '../../text/read';
import { TextClips } from '../../text/text-clips';
import { cased } from './card';
import { kindOf, KINDS } from './kinds';
import { _plainW, _textW } from './parts';
import type { PaintOptions, Size, WidgetText } from './types';

const layers = workBuffers();

/** For figures of several layers: faded one by one, the lower ones would shine through the upper ones. */
export function paintWhole(g: Ctx, draw: (layer: Ctx) => void): void {
  if (g.globalAlpha === 1 && g.filter === 'none') draw(g);
  else inOneGo(g, layers, draw);
}

/** Old records lack fields; letters without a size have that of new widgets of the kind. */
function complete(stored: Partial<TextData>): WidgetText {
  const { widget } = stored as WidgetText;
  return { ...readText({ size: KINDS[widget.kind]?.text?.size, ...stored }), widget };
}

/** Around the origin; without `options.tl` a still sample. */
export function paint(g: Ctx, stored: TextData, options: PaintOptions = {}): void {
  const t = complete(stored);
  const kind = kindOf(t);
  if (kind?.seesBelow) kind.paint(g, t, options);
  else if (kind) paintWhole(g, (layer) => kind.paint(layer, t, options));
}

/** Draws the widget as a title of these words, with every effect of letters; its digits don't jump. */
export const paintLines = (g: Ctx, t: WidgetText, content: string, options: PaintOptions): void =>
  TextClips.paint(g, { ...t, content, widget: undefined, _tabular: true }, options);

/** Around a figure, in px. */
export const ROOM = 24;
export const withRoom = ({ w, h }: Size): Size => ({ w: w + ROOM, h: h + ROOM });

/** Room around lines, in px. */
const MARGIN = { w: 30, h: 20 };

export function boxOfLines(t: WidgetText, content: string): Size {
  const text = cased(t, content);
  return {
    w: _plainW(t, text, t.size) + MARGIN.w,
    h: text.split('\n').length * t.size * t.lineHeight + MARGIN.h,
  };
}

/** Room for each of these numbers with its label, as wide as the widest digits make it. */
export function textBox(t: WidgetText, contents: string[]): Size {
  const lines = contents.map((content) => cased(t, content).split('\n'));
  // The spacing counts twice: frames of saved looks have this width.
  const width = (line: string): number =>
    _textW(t, line, t.size) + t.letterSpacing * Math.max(0, line.length - 1);
  return {
    w: Math.max(...lines.flat().map(width)) + MARGIN.w,
    h: Math.max(...lines.map(({ length }) => length)) * t.size * t.lineHeight + MARGIN.h,
  };
}

/** Project pixels, before the clip's scale. One of an unknown kind can still be taken hold of. */
export function box(stored: TextData): Size {
  const t = complete(stored);
  return kindOf(t)?.box(t) ?? boxOfLines(t, t.content);
}
