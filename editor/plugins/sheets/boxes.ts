// Measures figures on a mask: the gaps between them, their tight boxes, and where their feet stand.
import type { Box, Mask, MaskBox } from './types';

type Band = [start: number, end: number];

/** The stretches of counts that aren't 0; gaps shorter than `minLuka` belong to them. */
export function pasy(counts: ArrayLike<number>, minLuka: number): Band[] {
  const bands: Band[] = [];
  for (let i = 0; i < counts.length; i++) {
    if (!counts[i]) continue;
    const last = bands.at(-1);
    if (last && i - last[1] < minLuka) last[1] = i + 1;
    else bands.push([i, i + 1]);
  }
  return bands;
}

export function pole(m: Mask, W: number, x0: number, y0: number, x1: number, y1: number): MaskBox | null {
  let [left, right, top, bottom, ile] = [Infinity, -1, Infinity, -1, 0];
  for (let y = y0; y < y1; y++)
    for (let x = x0; x < x1; x++) {
      if (!m[y * W + x]) continue;
      ile++;
      if (x < left) left = x;
      if (x > right) right = x;
      if (y < top) top = y;
      bottom = y;
    }
  return ile > 0 ? { x: left, y: top, w: right - left + 1, h: bottom - top + 1, ile } : null;
}

/** The smallest box around others. */
export function around(boxes: readonly Box[]): Box {
  const [x, y] = [Math.min(...boxes.map((box) => box.x)), Math.min(...boxes.map((box) => box.y))];
  const right = Math.max(...boxes.map((box) => box.x + box.w));
  const bottom = Math.max(...boxes.map((box) => box.y + box.h));
  return { x, y, w: right - x, h: bottom - y };
}

export const thousandths = (value: number): number => Math.round(value * 1000) / 1000;

/** Of a figure's height from the top; arms and legs swing, the torso stays over the feet. */
const TORSO = [0.3, 0.62] as const;

export function kotwica(m: Mask, W: number, { x, y, w, h }: Box): number {
  let [sum, n] = [0, 0];
  const end = y + Math.ceil(TORSO[1] * h);
  for (let row = y + Math.floor(TORSO[0] * h); row < end; row++)
    for (let column = x; column < x + w; column++) {
      if (!m[row * W + column]) continue;
      sum += column;
      n++;
    }
  return n > 0 ? thousandths((sum / n + 0.5 - x) / w) : 0.5;
}
