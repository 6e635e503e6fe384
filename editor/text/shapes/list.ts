// The figures that a shape clip can show.
import { I18N, type TextKey } from '../../i18n/i18n';
import type { ShapeData } from '../../model/types';

interface Shape {
  id: string;
  /** Stands on its tile. */
  glyph: string;
  nameKey: TextKey;
}

/**
 * The order of the keys is the order of LIST. Each id needs a `shape.` text; one without an entry
 * in FIGURES is drawn as a rectangle.
 */
const GLYPHS = {
  rect: '▮',
  roundrect: '▢',
  circle: '●',
  ring: '◯',
  triangle: '▲',
  star: '★',
  heart: '♥',
  hex: '⬢',
  arrow: '➜',
  bubble: '💬',
  bar: '▬',
  cross: '✚',
};

export const LIST: readonly Shape[] = (Object.keys(GLYPHS) as (keyof typeof GLYPHS)[]).map((id) => ({
  id,
  glyph: GLYPHS[id],
  nameKey: `shape.${id}`,
}));

/**
 * Undefined for "frame" and for inherited names such as "constructor", as it searches the list
 * instead of indexing an object.
 */
export const byId = (id: string): Shape | undefined => LIST.find((shape) => shape.id === id);

export const name = ({ nameKey }: Shape): string => I18N.t(nameKey);

/** An unknown kind gives a rectangle. */
export function defaults(kind: string): ShapeData {
  // An unknown kind is replaced by "rect" and gets the square box; only "bar" is wide.
  return {
    kind: byId(kind)?.id ?? 'rect',
    fill: 'gradient',
    c1: '#00d5b0',
    c2: '#0066ff',
    angle: 135,
    stroke: '',
    strokeW: 0,
    ...(kind === 'bar' ? { w: 900, h: 160 } : { w: 480, h: 480 }),
  };
}
