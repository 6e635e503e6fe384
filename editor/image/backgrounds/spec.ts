// The look of a background clip, and what is drawn for fields that it lacks.
import type { BgSpec } from '../../model/types';

declare module '../../model/types' {
  /** Every field may be missing. Colours are "#rrggbb" or "#rrggbbaa". */
  interface BgSpec {
    /** Whatever else a file holds is drawn as "gradient". */
    kind?: 'solid' | 'gradient' | 'radial' | 'conic' | 'mesh' | 'split';
    /** The two colours of a gradient without `stops`; "solid" has the first one. */
    c1?: string;
    c2?: string;
    stops?: BgStop[];
    /** Degrees. A gradient runs upwards at 0 and to the right at 90; a "conic" one begins on the right at 0. */
    angle?: number;
    /** The middle of "radial" and "conic", in fractions of the frame. */
    cx?: number;
    cy?: number;
    /** Of "radial", in fractions of the frame's longer side. */
    r?: number;

    /** Of "mesh": the colour under the spots. */
    base?: string;
    blobs?: BgBlob[];

    /** Of "split": the two parts, and the boundary between them. Lengths are fractions of the frame's height. */
    top?: BgPart;
    bottom?: BgPart;
    line?: number;
    shape?: string;
    /** How far the shape rises above the line. */
    amp?: number;
    /** Periods of the shape across the frame. */
    waves?: number;
    seed?: number;
    /** Degrees. */
    tilt?: number;
    /** Blur of the boundary. */
    soft?: number;
    /** Light above the boundary, 0..1. */
    glow?: number;
    glowColor?: string;
    /** The parts lie left and right. */
    vertical?: boolean;
  }
}

export interface BgStop {
  /** 0..1 */
  p: number;
  c: string;
}

/** A glowing spot; its place in fractions of the frame, its radius of the longer side. */
export interface BgBlob {
  x: number;
  y: number;
  c: string;
  r?: number;
  /** Strength, 0..1. */
  a?: number;
}

export interface BgPart {
  /** One colour when false, `edge`. */
  grad?: boolean;
  /** The colour at the edge of the frame. */
  edge?: string;
  /** The colour at the boundary. */
  near?: string;
}

/** The sky and the ground that a landscape begins with. */
const SPLIT_DOMYSLNE = {
  top: { grad: true, edge: '#4a9fe8', near: '#cfeeff' },
  bottom: { grad: true, near: '#7fcf4f', edge: '#2e6b1f' },
} satisfies Pick<BgSpec, 'top' | 'bottom'>;

export type Side = keyof typeof SPLIT_DOMYSLNE;

/** A part as it's drawn, with what its record lacks. */
export function partOf(spec: BgSpec, side: Side): Required<BgPart> {
  const { grad, edge, near } = { ...SPLIT_DOMYSLNE[side], ...spec[side] };
  return { grad: grad !== false, edge, near: near || edge };
}

export const DEFAULT_LINE = 0.62;

/** Project files may hold anything. */
export const numberOr = (value: unknown, fallback: number): number =>
  Number.isFinite(value) ? (value as number) : fallback;

/** A record of two flat colours, or the default landscape when there are none. */
export function splitSpec(c1?: string, c2?: string, vertical?: boolean): BgSpec {
  if (!c1) {
    const { top, bottom } = SPLIT_DOMYSLNE;
    const hills = { line: 0.64, shape: 'hills', amp: 0.04, waves: 2, seed: 3, soft: 0.004 };
    return { kind: 'split', top: { ...top }, bottom: { ...bottom }, ...hills };
  }
  const flat = (colour: string): BgPart => ({ grad: false, edge: colour, near: colour });
  return {
    kind: 'split',
    top: flat(c1),
    bottom: flat(c2 || c1),
    line: DEFAULT_LINE,
    shape: 'line',
    ...(vertical && { vertical }),
  };
}
