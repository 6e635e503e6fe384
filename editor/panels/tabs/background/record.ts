// The record of a background as the panel reads it, and the changes from one kind to another.
import { mixColor, opaqueHex } from '../../../base/values/colours';
import { partOf } from '../../../image/backgrounds/spec';
import type { BgSpec, Clip } from '../../../model/types';

export const FRESH: BgSpec = { kind: 'gradient', c1: '#00d5b0', c2: '#00204a', angle: 180 };

export const specOf = ({ bg }: Clip): BgSpec => bg ?? FRESH;

/** One colour, or a gradient of two. */
export const isSimple = ({ kind }: BgSpec): boolean => kind === 'solid' || kind === 'gradient';

/** A ready-made gradient keeps its colours as stops; the first and the last are its two. */
export function coloursOf({ c1, c2, stops }: BgSpec): { c1: string; c2: string } {
  return {
    c1: stops?.at(0)?.c ?? c1 ?? FRESH.c1!,
    c2: stops?.at(-1)?.c ?? c2 ?? FRESH.c2!,
  };
}

/** The upper colour grows lighter towards the boundary, the lower one darker towards the frame's edge. */
export function toSplit(spec: BgSpec): BgSpec {
  const { c1, c2 } = coloursOf(spec);
  const towards = (colour: string, other: string, share: number): string =>
    opaqueHex(mixColor(colour, other, share));
  return {
    kind: 'split',
    top: { grad: true, edge: c1, near: towards(c1, '#ffffff', 0.55) },
    bottom: { grad: true, near: c2, edge: towards(c2, '#000000', 0.45) },
    line: 0.62,
    shape: 'line',
  };
}

/** The colours at the edges of the frame stay. */
export const toSimple = (spec: BgSpec, kind: 'solid' | 'gradient'): BgSpec => ({
  kind,
  c1: partOf(spec, 'top').edge,
  c2: partOf(spec, 'bottom').edge,
  angle: 180,
});
