// The form in which projects keep learned digits.
import { GH, GW } from './glyphs';
import type { DigitTemplate, PackedDigitTemplate } from './types';

/** Of a template without one. */
const USUAL_ASPECT = 0.55;

export const pack = ({ d, a, f }: DigitTemplate): PackedDigitTemplate => ({
  d,
  a: Math.round(a * 1000) / 1000,
  f: Array.from(f, (cell) => Math.min(15, Math.max(0, Math.round(cell * 15))).toString(16)).join(''),
});

/** Null when the record, which comes from a project file, holds no digit. */
export function unpack(packed: Partial<PackedDigitTemplate> | null | undefined): DigitTemplate | null {
  const cells = packed?.f;
  if (typeof cells !== 'string' || cells.length !== GW * GH) return null;
  const d = Math.trunc(Number(packed!.d)) || 0;
  if (d < 0 || d > 9) return null;
  const f = Float32Array.from(cells, (cell) => (Number.parseInt(cell, 16) || 0) / 15);
  return { d, f, a: Number(packed!.a) || USUAL_ASPECT, learned: true };
}

/** Of each digit only its newest: projects shall not swell. */
const MOST_PER_DIGIT = 6;

export function limitLearned(learned: PackedDigitTemplate[]): PackedDigitTemplate[] {
  const counts = new Map<number, number>();
  return learned.filter(Boolean).reduceRight<PackedDigitTemplate[]>((kept, packed) => {
    const count = counts.get(packed.d) ?? 0;
    counts.set(packed.d, count + 1);
    return count < MOST_PER_DIGIT ? [packed, ...kept] : kept;
  }, []);
}
