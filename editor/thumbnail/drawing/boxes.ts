// The box of each element, and which one lies under a point.
import { radians } from '../../base/values/numbers';
import { state } from '../state';
import { USUAL_MARGIN } from '../../text/painting/backgrounds';
import { fontOf } from '../../text/painting/layout';
import { readText } from '../../text/read';
import type { ElementKind, ThumbElement } from '../document/types';
import { boldFont, LINE_HEIGHT, shownLines } from './texts';

interface Size {
  w: number;
  h: number;
}

const tanOf = (degrees: number): number => Math.abs(Math.tan(radians(degrees)));

/** Of the widest line. Nothing is drawn. */
export function lineWidth(lines: string[], font: string, spacing = 0): number {
  const { ctx: g } = state;
  g.save();
  g.font = font;
  g.letterSpacing = `${spacing}px`;
  const width = Math.max(...lines.map((line) => g.measureText(line).width));
  g.restore();
  return width;
}

/** Also how templates stack their titles. */
export function _styledH({ t }: Pick<ThumbElement<'styled'>, 't'>): number {
  const lines = t.content.split('\n').length;
  const plate = t.bg ? 0.24 : 0;
  return t.size * (LINE_HEIGHT * lines + plate + t.extrude) + t.strokeW + 2 * t.stroke2W;
}

function styledBox(element: ThumbElement<'styled'>): Size {
  const t = readText(element.t);
  const letters = lineWidth(shownLines(t.content, t.uppercase), fontOf(t), t.letterSpacing);
  const plate = t.bg ? 2 * (t.bgPad === null ? USUAL_MARGIN : t.size * t.bgPad) : 0;
  const depth = t.strokeW + 2 * t.stroke2W + t.size * (t.extrude + tanOf(t.skew));
  return { w: letters + plate + depth + 20, h: _styledH(element) };
}

type Round = ThumbElement<'star' | 'triangle' | 'gauge' | 'sun' | 'blob' | 'rays'>;
type Boxed = Exclude<
  ThumbElement,
  { type: Round['type'] | 'text' | 'styled' | 'emoji' | 'arrow' | 'circle' }
>;

function sizeOf(element: ThumbElement): Size {
  switch (element.type) {
    case 'text': {
      const { content, uppercase, font, size, letterSpacing } = element;
      const lines = shownLines(content, uppercase);
      const w = lineWidth(lines, boldFont(font, size), letterSpacing) + 40;
      return { w, h: size * (LINE_HEIGHT * lines.length + 0.18) };
    }
    case 'styled':
      return styledBox(element);
    case 'emoji':
      return { w: 1.2 * element.size, h: 1.2 * element.size };
    case 'arrow':
      return { w: element.len + 20, h: 1.4 * element.width + 20 };
    case 'circle':
      return { w: 2 * element.r + element.lineW, h: 1.6 * element.r + element.lineW };
    case 'rect':
      return { w: element.w + element.lineW, h: element.h + element.lineW };
    case 'rays':
      return { w: Math.min(2 * element.r, state.W), h: Math.min(2 * element.r, state.H) };
    case 'blob':
      return { w: 2.2 * element.r, h: 2.2 * element.r };
    case 'star':
    case 'triangle':
    case 'gauge':
    case 'sun':
      return { w: 2.1 * element.r, h: 2.1 * element.r };
    default: {
      const { w, h } = element satisfies Boxed;
      return { w, h };
    }
  }
}

/** Enlarged with the element; it turns with it. */
export function _bbox(element: ThumbElement): Size {
  const { w, h } = sizeOf(element);
  const scale = element.scale || 1;
  return { w: w * scale, h: h * scale };
}

const THINGS: ElementKind[] = ['text', 'styled', 'emoji', 'image', 'arrow', 'circle', 'star', 'triangle'];

const FAINT: ElementKind[] = ['scrim', 'speed'];

/** A darkening, thin streaks, or a decoration as large as the picture: who points there means what else lies there. */
export function isGround(element: ThumbElement): boolean {
  const { w, h } = _bbox(element);
  const coversAll = w >= state.W && h >= state.H;
  return FAINT.includes(element.type) || (coversAll && !THINGS.includes(element.type));
}

/** Of the picture's width: who points into a wider frame means what it frames. */
const LARGE = 0.8;
/** Pixels within a large frame's edge in which it is met. */
const NEAR = 24;

function isLargeFrame(element: ThumbElement, w: number): boolean {
  const { type } = element;
  const isFrame = type === 'frame' || type === 'hud' || (type === 'rect' && !element.fill);
  return isFrame && w > LARGE * state.W;
}

function holds(element: ThumbElement, px: number, py: number): boolean {
  const { w, h } = _bbox(element);
  const [dx, dy] = [px - element.x, py - element.y];
  const angle = radians(element.rotate);
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  /** How far the point lies within the nearest side. */
  const depth = Math.min(w / 2 - Math.abs(dx * cos + dy * sin), h / 2 - Math.abs(dy * cos - dx * sin));
  return depth >= 0 && (depth <= NEAR || !isLargeFrame(element, w));
}

/** The place in the list of the uppermost element there, or −1. */
export function _hit(x: number, y: number): number {
  const { elements } = state;
  const front = elements.findLastIndex((element) => !isGround(element) && holds(element, x, y));
  return front >= 0 ? front : elements.findLastIndex((element) => holds(element, x, y));
}
