// What is found in a picture that holds the frames of an animation.

/** 1 where a figure is, 0 where the ground is; one byte a pixel. */
export type Mask = Uint8Array;

export type Colour = [red: number, green: number, blue: number];

/** The part of an analysis that is needed to take a flat ground away. */
export interface Ground {
  bg: Colour;
  /** 1 where the ground is and reaches the picture's edge. */
  tlo: Mask;
}

export interface Analysis {
  m: Mask;
  /** The picture has a transparent ground; `bg` and `tlo` belong to the others. */
  przezr: boolean;
  bg: Colour | null;
  tlo: Mask | null;
}

export interface SheetAnalysis extends Analysis {
  W: number;
  H: number;
  /** RGBA bytes, while they are needed. */
  d?: Uint8ClampedArray;
  /** The frames between the gaps of the ground, once they were looked for. */
  found?: SheetRow[];
}

export interface Box {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** Fits its figure tightly. */
export interface MaskBox extends Box {
  /** The figure's pixels in it. */
  ile: number;
}

export interface SheetFrame {
  crop: [x: number, y: number, w: number, h: number];
  /** Where the feet stand, as a fraction of the width. */
  ax: number;
  /** The figure's own height, px. */
  oh: number;
  /** The column of a grid. */
  kol?: number;
}

export interface SheetRow {
  /** The row of a grid. */
  r?: number;
  klatki: SheetFrame[];
}
