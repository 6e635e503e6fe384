import { expect, test } from 'vitest';
import { pchip } from './monotone-curve';

const curve = (...values: [t: number, v: number][]) => values.map(([t, v]) => ({ t, v }));

test('the curve goes through its points and never beyond them', () => {
  const points = curve([0, 0], [2, 40], [3, 100], [5, 100], [8, 50]);
  for (const [x, v] of [
    [-1, 0],
    [1, 17.0588],
    [2, 40],
    [2.5, 73.9706],
    [4, 100],
    [6.5, 81.25],
    [9, 50],
  ])
    expect(pchip(points, x)).toBeCloseTo(v, 4);
});

test('few points, and points at the same time', () => {
  expect(pchip([], 3)).toBe(0);
  expect(pchip(curve([2, 7]), 5)).toBe(7);
  expect(pchip(curve([0, 10], [4, 30]), 1)).toBe(15);
  expect(pchip(curve([0, 0], [1, 10], [1, 50], [2, 50]), 1.5)).toBe(50);
});
