// Places the title and the subtitle of a pair, one above the other around the frame's middle.
import type { TextData } from '../../model/types';
import { makeTextData } from '../record';
import type { TextPreset } from '../types';
import { _presetById } from './presets';

const HALVES = ['title', 'sub'] as const;

/** A new record of the title (0) or the subtitle (1). */
export const _pairPart = ({ id }: TextPreset, half: 0 | 1): TextData =>
  makeTextData(_presetById(`${id}.${HALVES[half]}`)!);

const height = ({ size, bg, extrude, strokeW, stroke2W }: TextData): number =>
  size * ((bg ? 1.24 : 1) + extrude) + strokeW + 2 * stroke2W;

/** The records' `y`; `frameHeight` in project pixels. */
export function _pairLayout(
  title: TextData,
  subtitle: TextData,
  frameHeight = 1080,
): { yT: number; yS: number } {
  const [heightT, heightS] = [height(title), height(subtitle)];
  const total = heightT + title.size * 0.16 + heightS;
  return { yT: (heightT - total) / frameHeight, yS: (total - heightS) / frameHeight };
}
