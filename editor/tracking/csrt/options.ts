// The sizes of the tracker's grids, its settings, and how it sees a picture.

/** Side of the feature grid in cells, of the patch that it is made from in pixels, and of one cell. */
export const G = 32;
export const P = 128;
export const CELL = P / G;
/** Cells of the grid. */
export const NG = G * G;

/** Directions of edges between 0° and 180°. */
export const NBIN = 9;
/** One for grey, the directions, one for the strength of edges, three for colours. */
export const NCH = 1 + NBIN + 1 + 3;

/**
 * The pixels of a rectangle around a point as a square of `size` × `size`, in RGBA. Lengths are pixels of the user's
 * picture.
 */
export type Grab = (cx: number, cy: number, w: number, h: number, size: number) => Uint8ClampedArray;

export const DEF = {
  /** Side of the search window in sides of the object. */
  padding: 3,
  lambda: 0.05,
  admmIters: 4,
  /** How much of each new frame is learnt, here and below: 0 to 1. */
  filterLr: 0.015,
  weightsLr: 0.015,
  histLr: 0.04,
  /** Width of the wanted peak in sides of the object. */
  sigmaFactor: 0.09,
  /** Between two neighbouring sizes. */
  scaleStep: 1.03,
  scaleLr: 0.045,
  scaleLambda: 0.01,
  scaleMin: 0.6,
  scaleMax: 3,
  /** Per frame. */
  scaleMaxStep: 1.1,
  /** How far the peak must stand out of the rest, in standard deviations. */
  psrMin: 4.5,
  useScale: true,
  useChannelWeights: true,
  useSpatialMask: true,
};

export type Options = typeof DEF & { grab: Grab };
