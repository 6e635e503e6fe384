/*
 * Checks how a counter's number is written and which number it shows at a moment, starting from
 * the default settings.
 */
import { expect, test } from 'vitest';
import { counterDefaults, fmt, valueAt } from './number';

const w = counterDefaults();

test.each([
  [{}, 12_500, '12\u00A0500'],
  [{}, -0.4, '0'],
  [{}, -3.5, '−4'],
  [{}, 2.5, '3'],
  [{ decimals: 2, thousands: 'dot' }, 1234.5, '1.234,50'],
  [{ decimals: 2, thousands: 'comma', decSep: '.' }, 1234.5, '1,234.50'],
  [{ thousands: 'constructor' }, 1234, '1234'],
])('%o writes %d as %s', (look, value, text) => {
  expect(fmt({ ...w, ...look }, value)).toBe(text);
});

test('the number runs between its two moments', () => {
  const run = { ...w, stopAt: 4 };
  // Halfway through the four seconds, the easing has covered 0.875 of the way: 0.875 × 12500 =
  // 10937.5.
  expect([-1, 2, 4, 9].map((tl) => valueAt({ duration: 6 }, run, tl))).toEqual([0, 10_937.5, 12_500, 12_500]);
  expect(fmt(w, 10_937.5)).toBe('10\u00A0938');
});
