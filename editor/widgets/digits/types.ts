// What the reader of digits works with. Pixels are RGBA; a mask has 1 where there is ink; boxes include their edges.

export type Pixels = Uint8ClampedArray | Uint8Array;

export interface Picture {
  data: Pixels;
  w: number;
  h: number;
  /** The same with `BESIDE` more columns on either side, and `ABOVE` more rows above and below. */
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
export interface Upright {
  m2: Uint8Array;
  w2: number;
  h: number;
  /** Columns by which a row moved to the right for each row below the middle. */
  shear: number;
  middle: number;
  /** The columns in which the rows of the picture begin. */
  begin: Int32Array;
}

export interface SegmentContext extends Upright {
  /** Ink in each column. */
  colCnt: Int32Array;
  /** Rows of the highest digit. */
  hd: number;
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

/** Where a number stands in its line. */
export type Place = Box & { line: Upright };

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
      place: Place;
    }
  | { ok: false; why: Failure; n?: number };

type Failure = 'empty' | 'contrast' | 'noDigits' | 'tooMany' | 'unsure' | 'fragment';
