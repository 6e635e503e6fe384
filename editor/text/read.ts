// Reads a text record for drawing: an old one is completed, a damaged one held to what can be drawn.
import { U } from '../base/u';
import { _coerce } from '../model/coerce';
import type { TextData } from '../model/types';
import { makeTextData } from './record';

/** What a missing field is read as; without a shadow's colour the record's other colours decide. */
export const missingText: TextData = { ...makeTextData({ text: '' }), shadowColor: '' };

/** Far beyond what panels offer. */
const LIMITS = {
  size: [1, 2000],
  strokeW: [0, 500],
  stroke2W: [0, 500],
  letterSpacing: [-500, 2000],
  lineHeight: [0.1, 20],
  skew: [-45, 45],
  shadowBlur: [0, 4],
  shadowY: [-10, 10],
  extrude: [0, 2],
} as const satisfies { [field in keyof TextData]?: [min: number, max: number] };

/** A complete record of its own; only the settings of a widget are left out. */
export function readText(stored: Partial<TextData>): TextData {
  const given = Object.entries(stored).filter(([field, value]) => value !== null && field !== 'widget');
  const read = _coerce(missingText, Object.fromEntries(given));
  for (const field of ['size', 'color', 'lineHeight', 'extrudeColor'] as const)
    Object.assign(read, { [field]: read[field] || missingText[field] });
  for (const [field, [min, max]] of Object.entries(LIMITS) as [keyof typeof LIMITS, [number, number]][])
    read[field] = U.clamp(read[field], min, max);
  if (typeof read.bgPad !== 'number') read.bgPad = null;
  return read;
}
