import { expect, test } from 'vitest';
import { DigitOCR } from './digit-ocr';
import { SEG } from './seven-segment';
import type { DigitReadResult, PackedDigitTemplate } from './types';

const H = 80;
const { read, segTemplates, sevenSeg, teach } = DigitOCR;

/** A display with bright digits two columns apart. `lost` digits have a hole through their middle. */
function display(digits: string, slant = 0, lost = ''): [Uint8Array, number, number] {
  const drawn = [...digits].map((digit) => ({
    digit,
    ...sevenSeg(Number(digit), SEG[Number(digit)][0], { w: 30, h: 56, th: 0.19, gap: 1, slant }),
  }));
  const w = drawn.reduce((sum, { w }) => sum + w + 2, 28);
  const pixels = new Uint8Array(w * H * 4);
  for (let i = 0; i < w * H; i++) pixels.set([20, 30, 20, 255], 4 * i);
  let left = 14;
  for (const { digit, m, w: width, h } of drawn) {
    for (let i = 0; i < m.length; i++) {
      const row = Math.floor(i / width);
      if (!m[i] || (lost.includes(digit) && row > h / 3 && row < h / 1.7)) continue;
      pixels.set([240, 250, 230], 4 * ((8 + row) * w + left - 4 + (i % width)));
    }
    left += width + 2;
  }
  return [pixels, w, H];
}

const shown = (result: DigitReadResult): string => (result.ok ? result.text : result.why);

test('each digit of seven segments has its templates', () => {
  const counts = Array<number>(10).fill(0);
  for (const { d } of segTemplates()) counts[d]++;
  expect(counts).toEqual([6, 6, 6, 6, 6, 6, 12, 12, 6, 12]);
});

test.each([
  ['62', 0.2, '62'],
  ['270', 0, '270'],
  ['101', 0, '101'],
  ['007', 0, '007'],
  ['123456', 0, 'tooMany'],
  ['', 0, 'contrast'],
])('a display that shows "%s" at a slant of %f reads as %s', (digits, slant, text) => {
  expect(shown(read(...display(digits, slant), segTemplates()))).toBe(text);
});
