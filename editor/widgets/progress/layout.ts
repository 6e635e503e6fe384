// How large the parts of a progress widget are. The number has the room of 100 %, so that nothing moves while it runs.
import type { TextData } from '../../model/types';
import { readText } from '../../text/read';
import { _textW } from '../core/parts';
import type { ProgressSettings } from './settings';
import { progressText } from './value';

/** Project pixels around the widget's origin. What a style doesn't have is 0. */
export interface ProgressLayout {
  /** The size of the text. */
  S: number;
  /** Length of a bar. */
  L: number;
  numSize: number;
  labSize: number;
  numW: number;
  labW: number;
  /** Radius of what is round. */
  R: number;
  /** The battery's body. */
  bw: number;
  bh: number;
  /** Thickness of a bar. */
  th: number;
  /** How far dots and steps reach beyond the bar's ends. */
  knob: number;
  /** Between a bar and its number. */
  gap: number;
  /** Where a bar's number stands. */
  pos: string;
  /** The whole widget. */
  w: number;
  h: number;
}

/** In thicknesses of the bar. */
const KNOBS = new Map([
  ['scrub', 1.6],
  ['steps', 0.6],
  ['dots', 0.6],
]);

function numberPlace({ style, numPos, showNum }: ProgressSettings, isThick: boolean): string {
  if (!showNum) return 'none';
  if (numPos !== 'auto') return numPos;
  return style === 'barV' ? 'above' : style === 'stripes' && isThick ? 'inside' : 'end';
}

function bar(parts: ProgressLayout, w: ProgressSettings): Partial<ProgressLayout> {
  const { S, numSize, numW, labSize, labW } = parts;
  const th = S * w.thick * (w.style === 'scrub' ? 0.55 : 2);
  const knob = th * (KNOBS.get(w.style) ?? 0);
  const gap = 0.3 * S;
  const pos = numberPlace(w, th >= 0.55 * S);
  const above = pos === 'above' ? 1.15 * numSize : 0;
  const label = labW && 1.3 * labSize;
  if (w.style === 'barV') {
    const L = parts.L / 2;
    const number = pos === 'end' ? th + gap + 2 * numW : numW;
    return { L, th, gap, pos, w: Math.max(th, number, labW), h: L + (above && above + gap / 2) + label };
  }
  const line = pos === 'end' || pos === 'inside' ? numSize : 0;
  const width = parts.L + 2 * knob + (pos === 'end' ? gap + numW : 0);
  return { th, knob, gap, pos, w: width, h: Math.max(th, 2 * knob, line) + above + label };
}

function shape(parts: ProgressLayout, w: ProgressSettings): Partial<ProgressLayout> {
  const { S, labSize, labW } = parts;
  switch (w.style) {
    case 'ring':
    case 'pie':
    case 'liquid':
    case 'radial': {
      const R = 1.5 * S;
      const side = 2 * R + (w.style === 'ring' ? R * w.thick : 0);
      return { R, w: side, h: side };
    }
    case 'semi': {
      const R = 1.7 * S;
      const th = R * w.thick;
      return { R, th, w: 2 * R + th, h: R + th / 2 + 0.15 * S + (labW && 1.1 * labSize) };
    }
    case 'battery': {
      const [bw, bh] = [3.4 * S, 1.6 * S];
      return { bw, bh, w: bw + 0.18 * bh, h: bh + (labW && 1.3 * labSize) };
    }
    default:
      return bar(parts, w);
  }
}

const NO_SIZE = 70;

/** The size that everything follows. */
export const baseSize = (t: Partial<TextData>): number => Math.max(8, readText({ size: NO_SIZE, ...t }).size);

export function _progLayout(t: Partial<TextData>, w: ProgressSettings): ProgressLayout {
  const S = baseSize(t);
  const [numSize, labSize] = [0.72 * S, 0.42 * S];
  const parts = {
    S,
    L: S * w.len,
    numSize,
    labSize,
    numW: w.showNum ? _textW(t, progressText(w, 1), numSize) : 0,
    labW: w.label ? _textW(t, w.label, labSize) : 0,
    R: 0,
    bw: 0,
    bh: 0,
    th: 0,
    knob: 0,
    gap: 0,
    pos: 'none',
    w: 0,
    h: 0,
  };
  return { ...parts, ...shape(parts, w) };
}
