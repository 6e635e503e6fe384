// What the reader of digits works with. Pixels are RGBA; a mask has 1 where there is ink; boxes include their edges.

export type Pixels = Uint8ClampedArray | Uint8Array;

export interface Picture {
  data: Pixels;
  w: number;
  h: number;
  /** The same with `BESIDE` more columns on either side. */
  wide?: Pixels;
}

/** Draws one character light on dark; nothing when the font isn't there. `font` as for a canvas. */
export type Render = (char: string, font: string) => Picture | null;

export interface Box {
  x0: number;
  x1: number;
  y0: number;
  y1: number;
}

export interface Point {
  x: number;
  y: number;
}

export interface Shape {
  /** Cells of the grid from 0 to 1, row by row. */
  f: Float32Array;
  /** Width by height. */
  a: number;
}

export type DigitCandidate = Box & Shape;
export type DecimalPoint = Box & { small: true };
/** A piece of a digit that means nothing by itself, like a segment cut off by a wide gap. */
export type Fragment = Box & { frag: true };
export type DigitGlyph = DigitCandidate | DecimalPoint | Fragment;

/** The upright mask of a line of digits. */
export interface SegmentContext {
  m2: Uint8Array;
  w2: number;
  h: number;
  /** Ink in each column. */
  colCnt: Int32Array;
  /** Rows of the highest digit. */
  hd: number;
  /** The columns in which each row of the picture begins and ends. */
  sides: Int32Array[];
}

export interface Segmentation {
  /** From left to right. */
  glyphs: DigitGlyph[];
  /** 0 when nothing was found. */
  hd: number;
  /** Columns by which a row moved for each row above the middle. */
  shear: number;
  /** Whenever there are glyphs. */
  ctx?: SegmentContext;
}

export interface DigitTemplate extends Shape {
  d: number;
  /** From the user's own film. */
  learned?: true;
  src?: 'seg' | 'font';
}

/** As projects keep it. */
export interface PackedDigitTemplate {
  d: number;
  a: number;
  /** A hexadecimal digit for each cell. */
  f: string;
}

export type DigitReadResult =
  | {
      ok: true;
      value: number;
      /** As it is shown, with leading zeros. */
      text: string;
      /** Digits. */
      n: number;
      /** How far it is from the templates; less is better. */
      score: number;
      /** Of the least certain digit. */
      conf: number;
      dist: number;
      /** Where their ink lies near the picture's left side and near its right one; `x` counts from there. */
      atSides: Point[][];
    }
  | { ok: false; why: Failure; n?: number };

type Failure = 'empty' | 'contrast' | 'noDigits' | 'tooMany' | 'unsure' | 'fragment';
