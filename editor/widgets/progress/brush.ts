// What all styles of a progress widget draw with: its colours, its shadow and glow, and its words.
import { TURN } from '../../base/values/numbers';
import type { Ctx } from '../../preview/types';
import { _cien, _mix, _rgba, _txt, fitSize, glow, noShadow, type TextSide } from '../core/parts';
import type { PaintOptions, WidgetText } from '../core/types';
import type { ProgressLayout } from './layout';
import type { ProgressSettings } from './settings';

export interface Brush {
  g: Ctx;
  t: WidgetText;
  w: ProgressSettings;
  at: ProgressLayout;
  /** From 0 to 1. */
  p: number;
  /** Seconds, for what moves by itself. */
  time: number;
  options: PaintOptions;
}

/** Angles begin at three o'clock. */
export const TOP = -TURN / 4;

/** Less isn't drawn: round ends would make a dot of it. */
export const isBegun = ({ p }: Brush): boolean => p > 0.0005;

/** How far the `i`-th of `count` pieces is lit. */
export const lightOf = ({ p }: Brush, i: number, count: number): number =>
  Math.min(1, Math.max(0, p * count - i));

/** Of a piece that stands at that share of the way. */
export const colourAt = ({ color, color2 }: ProgressSettings, share: number): string =>
  color2 ? _mix(color, color2, share) : color;

type Way = 'fill' | 'stroke';
type Paint = string | CanvasGradient;

function paintPath(g: Ctx, way: Way, paint: Paint): void {
  g.fillStyle = g.strokeStyle = paint;
  g[way]();
}

/** How dark the film is under a track, in the track's own opacity: a breath of white is lost on a bright sky. */
const BED = 1.5;

/** Paints the path as what lies under the filled part. It casts the shadow of the text, at that size. */
export function paintTrack({ g, t, w }: Brush, way: Way, shadowSize: number, alpha = w.trackAlpha): void {
  if (t.shadow) {
    if (shadowSize > 0) _cien(g, t, shadowSize);
    paintPath(g, way, _rgba(t.shadowColor || '#000000', Math.min(0.5, BED * alpha)));
    noShadow(g);
  }
  paintPath(g, way, _rgba(w.track, alpha));
}

/** Paints the path as a filled part, which glows so far around it if it may. Light falls on it from `top` to `bottom`. */
export function paintFill(
  { g, w }: Brush,
  way: Way,
  paint: Paint,
  reach: number,
  [top, bottom]: readonly [top: number, bottom: number],
): void {
  if (w.glow) glow(g, w.color2 || w.color, reach);
  paintPath(g, way, paint);
  noShadow(g);
  const light = g.createLinearGradient(0, top, 0, bottom);
  light.addColorStop(0, 'rgba(255,255,255,0.3)');
  light.addColorStop(0.5, 'rgba(255,255,255,0)');
  light.addColorStop(0.5, 'rgba(0,0,0,0)');
  light.addColorStop(1, 'rgba(0,0,0,0.18)');
  paintPath(g, way, light);
}

/** Both colours along a line. */
export function _progFill({ g, w }: Brush, x0: number, y0: number, x1: number, y1: number): Paint {
  if (!w.color2) return w.color;
  const fill = g.createLinearGradient(x0, y0, x1, y1);
  fill.addColorStop(0, w.color);
  fill.addColorStop(1, w.color2);
  return fill;
}

/** Both colours round the origin, from the top. They meet in the middle of what is empty, so that round ends have one. */
export function _progConic({ g, w, p }: Brush): Paint {
  if (!w.color2) return w.color;
  const gap = (1 - p) / 2;
  const fill = g.createConicGradient(TOP - gap * TURN, 0, 0);
  fill.addColorStop(0, w.color);
  fill.addColorStop(gap, w.color);
  fill.addColorStop(1, colourAt(w, 1 - gap));
  return fill;
}

/** A number or label, smaller where it would be wider than `room`. Its outline is that of the text at any size. */
export function _progText(
  { g, t, options }: Brush,
  content: string,
  x: number,
  y: number,
  size: number,
  side: TextSide = 'center',
  room = Infinity,
): void {
  const { strokeW, stroke2W } = t;
  const look = { _tabular: true, lineHeight: 1.05, uppercase: false, strokeW, stroke2W };
  _txt(g, t, content, x, y, fitSize(t, content, size, room), side, options, look);
}
