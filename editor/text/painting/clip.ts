// Puts a text clip into the frame.
import { radians } from '../../base/values/numbers';
import { surfScale, workBuffers } from '../../base/surface';
import type { Clip, TextData } from '../../model/types';
import { inOneGo } from '../../preview/clip/blend';
import { transformAt } from '../../preview/clip/transform';
import type { AnimatedPlace, ClipBox } from '../../preview/kinds';
import type { Ctx, Pixels, PlacedAt } from '../../preview/types';
import { readText } from '../read';
import type { Rest } from './kept';
import { fontOf } from './layout';
import { _lightState } from './light';
import { anchorShift, paint, type PaintOptions, pixelsOf, widgets } from './paint';
import { _revealState, inWhole } from './reveal';

/** Seconds; a clip that is elsewhere so much later moves. */
const SOON = 0.01;

/** What a clip's keys make of a scale comes to rest at a key's value. */
function restingScale(clip: Clip, field: 'scale' | 'scaleX' | 'scaleY', now: number): number {
  const values = (clip.kf?.[field] ?? []).map(({ v }) => v).sort((a, b) => a - b);
  return values.find((v) => v >= now) ?? values.at(-1) ?? now;
}

/** `unit`: surface pixels of a project pixel. */
function restOf(clip: Clip, time: number, tr: Partial<AnimatedPlace>, unit: number): Rest {
  const now = transformAt(clip, time);
  const soon = transformAt(clip, time + SOON);
  const scale = unit * restingScale(clip, 'scale', now.scale);
  return {
    scaleX: Math.abs(scale * restingScale(clip, 'scaleX', now.scaleX)),
    scaleY: Math.abs(scale * restingScale(clip, 'scaleY', now.scaleY)),
    isStill: (['x', 'y'] as const).every((field) => now[field] === soon[field] && now[field] === tr[field]),
  };
}

/** Without words there is only what draws itself. */
const isThere = (text: TextData | null): text is TextData => Boolean(text?.content || text?.widget);

const layers = workBuffers();

type Place = Partial<AnimatedPlace>;

/** Calls `act` with the text's middle as the origin. */
function around(
  g: Ctx,
  clip: Clip,
  W: number,
  H: number,
  tr: Place,
  act: (text: TextData, options: PaintOptions) => void,
): void {
  const { text } = clip;
  if (!isThere(text)) return;
  const { scale = 1, rotation = 0, tl } = tr;
  const { scaleX = 1, scaleY = 1 } = { ...clip.transform, ...tr };
  const { cx, cy } = middleOf(g, text, W, H, { ...tr, scale, scaleX });
  const [sx, sy] = [scale * scaleX * (tr.sx ?? 1), scale * scaleY * (tr.sy ?? 1)];
  const rest = tl === undefined ? undefined : restOf(clip, clip.start + tl, tr, surfScale(g));
  g.save();
  g.translate(cx, cy);
  g.rotate(radians(rotation));
  g.scale(sx, sy);
  act(text, { tl, dur: clip.duration, clip, rest, frame: { W, H, cx, cy, rot: rotation, sx, sy } });
  g.restore();
}

/** Without a time in `tr` the still look is drawn. */
export function draw(
  g: Ctx,
  clip: Clip,
  W: number,
  H: number,
  opacity: number,
  tr: Place = clip.transform ?? {},
): void {
  around(g, clip, W, H, tr, (text, options) => {
    g.globalAlpha = opacity;
    // Faded one by one, the lower layers would shine through the upper ones.
    if (text.widget || (opacity === 1 && g.filter === 'none')) paint(g, text, options);
    else inOneGo(g, layers, (layer) => paint(layer, text, options));
  });
}

/** All that `draw` may touch; null for widgets, which draw where they like. */
export function pixels(g: Ctx, clip: Clip, W: number, H: number, tr: Place): Pixels | null {
  let touched: Pixels | null = null;
  around(g, clip, W, H, tr, (text, options) => {
    if (!text.widget) touched = pixelsOf(g, text, options);
  });
  return touched;
}

/** The letters stand and no light moves over them. */
export function stands({ text, start, duration }: Clip, time: number): boolean {
  if (!text || text.widget) return !text;
  const t = readText(text);
  const moment = inWhole(t, { tl: time - start, dur: duration });
  return !_revealState(t, moment) && !_lightState(t, moment);
}

/** Where a text's middle lies in the frame. */
export function middleOf(
  g: Ctx,
  text: TextData,
  W: number,
  H: number,
  { x = 0, y = 0, scale = 1, scaleX = 1 }: Partial<PlacedAt>,
): { cx: number; cy: number } {
  const at = readText(text);
  const side = { left: 1, right: -1 }[at.anchor ?? ''] ?? 0;
  return {
    cx: W / 2 + (at.x * W) / 2 + x + (side && side * anchorShift(g, text) * scale * scaleX),
    cy: H / 2 + (at.y * H) / 2 + y,
  };
}

/** Room around the words, in px. */
const MARGIN = { x: 30, y: 20 };
const LINE = 1.2;

/** Of the words as they are stored, whatever their letter and line spacing. */
function sizeOf(g: Ctx, text: TextData): { w: number; h: number } {
  if (text.widget && widgets.box) return widgets.box(text, g);
  const t = readText(text);
  const lines = t.content.split('\n');
  g.save();
  g.font = fontOf(t);
  g.letterSpacing = '0px';
  const width = Math.max(...lines.map((line) => g.measureText(line).width));
  g.restore();
  return { w: width + MARGIN.x, h: lines.length * t.size * LINE + MARGIN.y };
}

/** Where the text rests, without its animations. */
export function box(clip: Clip, time: number, W: number, H: number, g: Ctx): ClipBox | null {
  const { text } = clip;
  if (!isThere(text)) return null;
  const place = transformAt(clip, time);
  const { w, h } = sizeOf(g, text);
  return {
    ...middleOf(g, text, W, H, place),
    w: w * place.scale * place.scaleX,
    h: h * place.scale * place.scaleY,
    rot: place.rotation,
  };
}
