// Reads a text record for drawing: an old one is completed, a damaged one held to what can be drawn.
import { parseColor } from '../base/values/colours';
import { clamp } from '../base/values/numbers';
import { _coerce } from '../model/coerce';
import type { TextData } from '../model/types';
import { makeTextData } from './record';

/** What a missing field is read as; without a shadow's colour the record's other colours decide. */
export const missingText: TextData = { ...makeTextData({ text: '' }), shadowColor: '' };

/** Far beyond what panels offer. */
const LIMITS = {
  size: [1, 1000],
  strokeW: [0, 200],
  stroke2W: [0, 200],
  letterSpacing: [-200, 1000],
  lineHeight: [0.1, 20],
  skew: [-45, 45],
  shadowBlur: [0, 1],
  shadowY: [-2, 2],
  extrude: [0, 1],
} as const satisfies { [field in keyof TextData]?: [min: number, max: number] };

const COLOURS = [
  'color',
  'gradient',
  'gradMid',
  'stroke',
  'stroke2',
  'shadowColor',
  'extrudeColor',
  'bg',
] as const satisfies (keyof TextData)[];

/** Surfaces throw at some that aren't one. */
const isColour = (text: string): boolean => parseColor(text) !== null || /^rgba?\([\d\s.,%/]+\)$/.test(text);

/** A complete record of its own; only the settings of a widget are left out. */
export function readText(stored: Partial<TextData>): TextData {
  const given = Object.entries(stored).filter(([field, value]) => value !== null && field !== 'widget');
  const read = _coerce(missingText, Object.fromEntries(given));
  for (const field of COLOURS) if (!isColour(read[field])) read[field] = '';
  if (!isColour(read.light.color)) read.light.color = '';
  for (const field of ['size', 'color', 'lineHeight', 'extrudeColor'] as const)
    Object.assign(read, { [field]: read[field] || missingText[field] });
  for (const [field, [min, max]] of Object.entries(LIMITS) as [keyof typeof LIMITS, [number, number]][])
    read[field] = clamp(read[field], min, max);
  if (typeof read.bgPad !== 'number') read.bgPad = null;
  return read;
}
