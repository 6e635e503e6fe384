// What a thumbnail consists of: a background, and elements that lie over it. Lengths are pixels of the picture.
import type { TextData } from '../../model/types';

interface Text {
  content: string;
  size: number;
  font?: string;
  color: string;
  /** The colour at the bottom of the face; empty for a plain one. */
  gradient?: string;
  stroke?: string;
  strokeW?: number;
  shadow?: boolean;
  uppercase?: boolean;
  letterSpacing?: number;
  /** Takes the shadow's place. */
  glow?: string;
  /** Of the letters' size. */
  glowSize?: number;
}

interface Box {
  w: number;
  h: number;
}

interface Round {
  r: number;
  color: string;
}

interface Kinds {
  text: Text;
  /** Painted like the film's titles. */
  styled: { t: TextData };
  emoji: { char: string; size: number };
  image: Box & { img: ImageBitmap; shadow?: boolean };
  arrow: { len: number; width: number; color: string; stroke?: string };
  circle: Round & { lineW: number; fill?: string };
  rect: Box & { color: string; lineW: number; fill?: string; radius?: number; dash?: number };
  star: Round & { stroke?: string };
  triangle: Round & { stroke?: string };
  /** Darkens towards one side. */
  scrim: Box & { dir: 'bottom' | 'top' | 'left' | 'right'; color: string; from: number; to: number };

  // Decorations, which only templates bring.
  rays: Round & { count: number; color2?: string };
  speed: Box & { count: number; seed: number; color: string };
  gauge: Round & { lineW: number };
  slab: Box & { skew: number; color: string; color2?: string };
  frame: Box & { color: string; lineW: number };
  grid: Box & { color: string };
  sun: Round & { color2: string; stripes: number };
  dots: Box & { step: number; corner: 'tl' | 'br'; color: string };
  checker: Box & { cell: number; color?: string; color2?: string };
  hud: Box & { color: string; lineW: number };
  blob: Round & { seed: number };
  paper: Box & { color: string; seed: number };
  tape: Box & { color: string };
  glass: Box & { radius: number };
  glitch: Box & { colors: string[]; count: number; seed: number };
  stripes: Box & { color: string; color2: string; band: number; angle: number };
}

export type ElementKind = keyof Kinds;

/** How words find their place. */
export interface FitRule {
  width: number;
  /** The largest letters. */
  size: number;
  lines: number;
  /** For one line that must be broken: as high as its letters together may be. Missing: as high as the one line's. */
  room?: number;
}

/** The words that an element came with, and how they were set in its font. */
export interface FirstWords {
  words: string;
  font?: string;
  text: string;
  size: number;
}

/** How an element's words found theirs; what is typed later, or set in another font, is fitted in the same way. */
export interface Fit extends FitRule {
  /** As they were typed, without the line breaks that they got. */
  words: string;
  /** Once they have changed: who goes back to them has their old look again. */
  first?: FirstWords;
}

interface Common {
  /** The middle. */
  x: number;
  y: number;
  scale: number;
  /** Degrees, clockwise. */
  rotate: number;
  opacity?: number;
  fit?: Fit;
  /** What shows the same words a second time, like an echo, has the same name and follows in everything. */
  twin?: string;
}

export type ThumbElement<Kind extends ElementKind = ElementKind> = Kind extends ElementKind
  ? { type: Kind } & Common & Kinds[Kind]
  : never;

/** How the background lies in the picture: −1 to 1 of what hangs over on each axis, and how much it is enlarged. */
export interface Crop {
  x: number;
  y: number;
  zoom: number;
}

/** Accent, text, back. */
export type Colours = [accent: string, text: string, back: string];

export interface ThumbSnapshot {
  elements: ThumbElement[];
  sel: number;
  byHand: boolean;
  bgSource: Drawn | null;
  bgOff: Crop;
  filter: string;
  vignette: number;
  format: FormatId;
  tplId: string | null;
  tplColors: Map<string, Colours>;
}

/** Never changed once it is there: what was done before may show it too. */
export type Drawn = HTMLCanvasElement | ImageBitmap;

export type FormatId = 'yt' | 'short';
