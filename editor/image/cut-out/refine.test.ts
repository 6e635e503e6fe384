import { expect, test } from 'vitest';
import { refineAlpha } from './refine';

const PLAIN = { edge: 0, soft: 0, smooth: false, clean: false };

/** One digit for each byte, 0 to 9; as text again. */
function refined(rows: string[], settings: Partial<typeof PLAIN>): string[] {
  const [W, H] = [rows[0].length, rows.length];
  const mask = [...rows.join('')].map((digit) => Math.round((Number(digit) * 255) / 9));
  const { alpha } = refineAlpha(mask, W, H, { ...PLAIN, ...settings }, null);
  const digits = [...alpha].map((value) => Math.round((value * 9) / 255)).join('');
  return rows.map((_, y) => digits.slice(y * W, (y + 1) * W));
}

test('a mask is averaged with the one before, and then sharpened', () => {
  const smooth = { ...PLAIN, smooth: true };
  const { alpha, smoothed } = refineAlpha([0, 128, 255, 255], 4, 1, smooth, [255, 255, 255, 0]);
  expect([[...smoothed], [...alpha]]).toEqual([
    [102, 179, 255, 153],
    [0, 252, 255, 165],
  ]);
  // One of another size belongs to another picture.
  for (const prev of [null, [255]])
    expect([...refineAlpha([0, 128], 2, 1, smooth, prev).smoothed]).toEqual([0, 128]);
});

test('the edge is taken off by whole pixels, and fades where it is to be soft', () => {
  const person = ['00000000', '00999999', '00999999', '00999999', '00999999'];
  expect(refined(person, { edge: 1 })).toEqual(['00000000', '00000000', '00099999', '00099999', '00099999']);
  expect(refined(person, { edge: 2 })[4]).toBe('00009999');
  for (const soft of [0.5, 1]) expect(refined(person, { soft })[4]).toBe('03699999');
});

test('stray blobs vanish, a second person stays', () => {
  const W = 100;
  const rows = Array.from({ length: 60 }, (_, y) =>
    Array.from({ length: W }, (_, x) => {
      const isIn = (left: number, top: number, w: number, h: number) =>
        x >= left && x < left + w && y >= top && y < top + h;
      // The first is 2000 pixels large; 1 % of that are 20.
      return isIn(0, 0, 40, 50) || isIn(60, 0, 5, 4) || isIn(80, 0, 19, 1) || isIn(99, 59, 1, 1) ? '9' : '0';
    }).join(''),
  );
  const sums = (settings: object) =>
    [...refined(rows, settings).join('')].filter((digit) => digit === '9').length;
  expect([sums({}), sums({ clean: true })]).toEqual([2040, 2020]);
  expect(refined(['9009'], { clean: true })).toEqual(['0000']);
});
