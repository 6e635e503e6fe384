// What kinds draw their pictures from: texts in the widget's own look, their widths, shadows and colours.
import { surfPx } from '../../base/surface';
import { parseColor, rgba } from '../../base/values/colours';
import { clamp } from '../../base/values/numbers';
import type { TextData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { fontOf } from '../../text/painting/layout';
import { readText } from '../../text/read';
import { TextClips } from '../../text/text-clips';
import type { PaintOptions } from './types';

let measuring: Ctx | null = null;

/** A surface for measuring texts only; whoever changes its settings puts them back. */
export const _measureCtx = (): Ctx => (measuring ??= document.createElement('canvas').getContext('2d')!);

/** Runs with the font of that size set and no letter spacing. */
function measured(t: Partial<TextData>, size: number, measure: (g: Ctx, read: TextData) => number): number {
  const read = readText({ ...t, size });
  const g = _measureCtx();
  g.save();
  g.font = fontOf(read);
  g.letterSpacing = '0px';
  const width = measure(g, read);
  g.restore();
  return width;
}

/** Width of the widest line. */
export const _plainW = (t: Partial<TextData>, text: string, size: number): number =>
  measured(t, size, (g, { letterSpacing }) => {
    const widths = text
      .split('\n')
      .map((line) => g.measureText(line).width + letterSpacing * Math.max(0, [...line].length - 1));
    return Math.max(...widths);
  });

/** Width of a line whose digits all are as wide as the widest: it doesn't change while a number runs. */
export const _textW = (t: Partial<TextData>, text: string, size: number): number =>
  measured(t, size, (g, read) => TextClips._tabWidth(g, text, TextClips._tabInfo(g, read)));

/** Of the letters, by which a figure measures its parts. */
export const baseSize = ({ size }: Pick<TextData, 'size'>): number => Math.max(8, size);

export type TextSide = 'center' | 'left' | 'right';

/**
 * Draws a text in the widget's look with `side` of it at `x` and its middle at `y`, and answers its width.
 * `look` changes single fields; `_tabular` keeps a running number from jumping.
 */
export function _txt(
  g: Ctx,
  t: Partial<TextData>,
  content: string | number,
  x: number,
  y: number,
  size: number,
  side: TextSide = 'center',
  { tl, dur, rest }: PaintOptions = {},
  look: Partial<TextData> = {},
): number {
  const text = String(content);
  if (!text) return 0;
  // A part half as large has an outline half as thick.
  const share = size / Math.max(1, t.size ?? size);
  const part: Partial<TextData> = {
    ...t,
    content: text,
    size,
    x: 0,
    y: 0,
    widget: undefined,
    reveal: undefined,
    align: 'center',
    lineHeight: 1.1,
    bg: '',
    strokeW: (t.strokeW ?? 0) * share,
    stroke2W: (t.stroke2W ?? 0) * share,
    extrude: Math.min(0.06, t.extrude ?? 0),
    ...look,
  };
  const width = (part._tabular ? _textW : _plainW)(part, part.uppercase ? text.toUpperCase() : text, size);
  const toMiddle = { left: 0.5, center: 0, right: -0.5 }[side];
  g.save();
  g.translate(x + width * toMiddle, y);
  TextClips.paint(g, part, { tl, dur, rest, _w: true });
  g.restore();
  return width;
}

/** Begins a path with a rounded rectangle. */
export function _rr(g: Ctx, x: number, y: number, w: number, h: number, radius: number): void {
  g.beginPath();
  g.roundRect(x, y, w, h, clamp(radius, 0, Math.max(0, Math.min(w, h) / 2)));
}

/** The colour with its own alpha multiplied; white when it can't be read. */
export const _rgba = (colour: string | undefined, alpha: number): string =>
  rgba(colour, clamp(alpha || 0, 0, 1), '#ffffff');

export { _mix } from '../../text/painting/layers';

/** Towards white by a share above 0, towards black by one below. */
export function light(colour: string, share: number): string {
  const [r, g, b] = parseColor(colour) ?? [128, 128, 128];
  const channels = [r, g, b].map((v) => Math.round(share < 0 ? v * (1 + share) : v + (255 - v) * share));
  return `rgb(${channels.join(',')})`;
}

/** What is drawn next shines in that colour so far around it; `noShadow` ends it. */
export function glow(g: Ctx, colour: string, reach: number): void {
  g.shadowColor = colour;
  g.shadowBlur = surfPx(g, reach);
  g.shadowOffsetY = 0;
}

/** What is drawn next casts the widget's shadow; end it with `noShadow`. */
export function _cien(g: Ctx, t: Partial<TextData>, size: number): void {
  if (!t.shadow) return;
  g.shadowColor = t.shadowColor || 'rgba(0,0,0,0.75)';
  g.shadowBlur = surfPx(g, size * (t.shadowBlur ?? 0.18));
  g.shadowOffsetY = surfPx(g, size * (t.shadowY ?? 0.04));
}

export function noShadow(g: Ctx): void {
  g.shadowColor = 'transparent';
}

/** The size at which a text is no wider than `room`. */
export const fitSize = (t: Partial<TextData>, text: string, size: number, room: number): number =>
  size * Math.min(1, room / (_textW(t, text, size) || 1));
