// The record of a shape clip, which is a filled figure or a frame, and how its lengths are read.
import { clamp } from '../../base/values/numbers';

declare module '../../model/types' {
  /** Lengths are in units of the box: its proportions count, the clip's scale sets the size in the film. */
  interface ShapeData {
    /** The id of a figure, or "frame". */
    kind: string;
    w?: number;
    h?: number;

    // Figures
    fill?: 'solid' | 'gradient';
    c1?: string;
    c2?: string;
    /** Degrees: 90 leads to the right, 180 down. */
    angle?: number;
    /** Colour of the outline, empty for none. */
    stroke?: string;
    strokeW?: number;

    // Frames and markers
    style?: string;
    color?: string;
    color2?: string;
    /** Of the line; also the height of a film strip's bands and the margin of an instant photo. */
    thick?: number;
    radius?: number;
    /** Between the lines of the double frame. */
    gap?: number;
    /** Length of a dash, or the space between dots. */
    dash?: number;
    /** Length of the viewfinder's corners, as a fraction of the shorter side. */
    corner?: number;
    glow?: number;
    /** How much a hand-drawn line wobbles, 0..1. */
    rough?: number;
    /** Each draws a hand-drawn line differently. */
    seed?: number;
    /** Strokes of an underline, 1..3. */
    lines?: number;
    /** Colour inside the frame, empty for none. */
    inner?: string;
    /** Seconds in which the frame draws itself at the clip's start. */
    draw?: number;
    /** Speed of the marching dashes. */
    march?: number;
  }
}

export interface Box {
  w: number;
  h: number;
}

// Records come from files. A damaged one must not ask for a surface of gigabytes.
const SIDE = { min: 8, max: 4000 };
const LONGEST_LINE = 1000;

const isNumber = (value: unknown): value is number => typeof value === 'number' && Number.isFinite(value);

/** What is no number counts as missing. */
export const numberOf = (value: number | undefined, missing: number): number =>
  isNumber(value) ? value : missing;

/** The box as it is drawn; a side that is missing or 0 is taken from `missing`. */
export function boxOf(shape: Partial<Box>, missing: Box): Box {
  const side = (key: keyof Box): number => clamp(numberOf(shape[key], 0) || missing[key], SIDE.min, SIDE.max);
  return { w: side('w'), h: side('h') };
}

/** No line is thicker, and no glow wider, than the box is long. */
export const lineIn = ({ w, h }: Box, length: number | undefined, missing = 0): number =>
  clamp(numberOf(length, missing), 0, Math.min(LONGEST_LINE, Math.max(w, h)));
