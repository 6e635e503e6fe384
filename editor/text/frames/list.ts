// The styles of frames and markers, and the record that each begins with.
import { I18N, type TextKey } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { ShapeData } from '../../model/types';

/** What some styles can change besides colour, thickness and proportions. */
type FrameParameter =
  | 'radius'
  | 'gap'
  | 'dash'
  | 'march'
  | 'corner'
  | 'glow'
  | 'color2'
  | 'rough'
  | 'lines'
  | 'inner';

export interface FrameStyle {
  id: string;
  /** Stands on its tile. */
  glyph: string;
  nameKey: TextKey;
  /** Lies around the whole picture; the others mark something in it. */
  isFull: boolean;
  /** Looks drawn by hand, and can be drawn differently. */
  isHand: boolean;
  /** Consists of lines, which can draw themselves. */
  isStroke: boolean;
  parameters: readonly FrameParameter[];
  /** Where its record differs from that of the others. */
  changes: Partial<ShapeData>;
  /** Of a new clip: markers don't cover the whole picture. */
  scale: number;
}

type Row = Partial<Omit<FrameStyle, 'id' | 'nameKey'>> & Pick<FrameStyle, 'glyph' | 'parameters'>;

const marker = { isFull: false, isHand: true } as const;
const RED = '#e8262b';

const ROWS = {
  simple: { glyph: '▭', parameters: ['radius', 'inner'] },
  rounded: { glyph: '▢', parameters: ['radius', 'inner'], changes: { radius: 48 } },
  double: {
    glyph: '⧈',
    parameters: ['radius', 'gap', 'inner'],
    changes: { color: '#ffd400', thick: 10, gap: 10 },
  },
  dashed: {
    glyph: '⬚',
    parameters: ['radius', 'dash', 'march', 'inner'],
    changes: { thick: 8, dash: 40 },
  },
  dots: {
    glyph: '⁙',
    parameters: ['radius', 'dash', 'march', 'inner'],
    changes: { thick: 14, dash: 30 },
  },
  corners: { glyph: '⌜', parameters: ['corner'], changes: { thick: 10 } },
  neon: {
    glyph: '💡',
    parameters: ['radius', 'glow', 'inner'],
    changes: { color: '#00e5ff', thick: 8, glow: 30, radius: 24 },
  },
  gradient: {
    glyph: '🌈',
    parameters: ['radius', 'color2', 'inner'],
    changes: { color: '#ff3cac', color2: '#2b86c5', thick: 18 },
  },
  ornate: {
    glyph: '❖',
    parameters: ['color2', 'inner'],
    changes: { color: '#d4af37', color2: '#f5e6a8', thick: 12 },
  },
  film: {
    glyph: '🎞️',
    isStroke: false,
    parameters: ['color2'],
    changes: { color: '#111111', color2: '#f2f2f2', thick: 70 },
  },
  polaroid: { glyph: '🖼️', isStroke: false, parameters: [], changes: { color: '#f8f6f0', thick: 40 } },
  'marker-circle': {
    ...marker,
    glyph: '⭕',
    parameters: ['rough'],
    changes: { w: 900, h: 560, color: RED, thick: 16 },
    scale: 0.45,
  },
  'marker-rect': {
    ...marker,
    glyph: '✍️',
    parameters: ['rough'],
    changes: { w: 900, h: 560, color: RED, thick: 14 },
    scale: 0.45,
  },
  underline: {
    ...marker,
    glyph: '〰️',
    parameters: ['rough', 'lines'],
    changes: { w: 900, h: 140, color: RED, thick: 14 },
    scale: 0.4,
  },
  highlighter: {
    ...marker,
    glyph: '🖍️',
    parameters: ['rough'],
    changes: { w: 900, h: 170, color: '#ffe60099', thick: 96, rough: 0.35 },
    scale: 0.4,
  },
  cross: {
    ...marker,
    glyph: '❌',
    parameters: ['rough'],
    changes: { w: 600, h: 600, color: RED, thick: 20 },
    scale: 0.35,
  },
  pencil: {
    glyph: '✏️',
    isHand: true,
    parameters: ['rough'],
    changes: { color: '#f2f2f2', thick: 5, rough: 0.6 },
  },
  brush: { glyph: '🖌️', isHand: true, parameters: ['rough'], changes: { thick: 26, rough: 0.5 } },
} satisfies Record<string, Row>;

export const LIST: readonly FrameStyle[] = (Object.keys(ROWS) as (keyof typeof ROWS)[]).map((id) => ({
  id,
  nameKey: `frame.${id}`,
  isFull: true,
  isHand: false,
  isStroke: true,
  changes: {},
  scale: 1,
  ...(ROWS[id] as Row),
}));

const [SIMPLE] = LIST;

export const byId = (id: string | undefined): FrameStyle | undefined => LIST.find((style) => style.id === id);

export const name = (style: FrameStyle = SIMPLE): string => I18N.t(style.nameKey);

export const isFrame = (shape: ShapeData | undefined): boolean => shape?.kind === 'frame';

export const startScale = (id: string): number => (byId(id) ?? SIMPLE).scale;

/** Around the project's whole frame, unless the style has a box of its own. An unknown style gives a simple frame. */
export function defaults(id: string) {
  const { id: style, isHand, changes } = byId(id) ?? SIMPLE;
  return {
    kind: 'frame',
    style,
    ...S.canvasSize(),
    color: '#ffffff',
    color2: '#ffffff',
    thick: 12,
    radius: 0,
    gap: 10,
    dash: 36,
    corner: 0.12,
    glow: 26,
    rough: 0.5,
    seed: 1,
    lines: 2,
    inner: '',
    draw: isHand ? 0.6 : 0,
    march: 0,
    ...changes,
  } satisfies ShapeData;
}
