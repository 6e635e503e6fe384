/*
 * Checks how typed text becomes a number, and how that number is traced back through a control's
 * format to a value within its range.
 */
import { expect, test } from 'vitest';
import { _liczbaZTekstu, _wpisanaWartosc, type Range } from './typed-number';

// Each colon multiplies what stands before it by 60: 1:02:03 is (1 × 60 + 2) × 60 + 3 = 3723.
test.each([
  ['37%', 37],
  ['−12°', -12],
  ['1,25 s', 1.25],
  ['+3 dB', 3],
  ['1:30', 90],
  ['1:02:03', 3723],
  ['-0:01.5', -1.5],
  ['.5', 0.5],
  ['abc', null],
  ['', null],
])('"%s" is read as %s', (text, number) => {
  expect(_liczbaZTekstu(text)).toBe(number);
});

const percent: Range = { min: 0, max: 1, step: 0.01, fmt: (v) => `${Math.round(v * 100)}%` };
const pixels: Range = { min: -2000, max: 2000, step: 1 };
const gain: Range = {
  min: 0,
  max: 3,
  step: 0.01,
  // Zero shows no digits, so it drops out of the samples of the curve.
  fmt: (v) => (v > 0 ? `${(20 * Math.log10(v)).toFixed(1)} dB` : '−∞'),
};
const time: Range = {
  min: 0,
  max: 600,
  step: 1,
  fmt: (v) => `${Math.floor(v / 60)}:${String(v % 60).padStart(2, '0')}`,
};

test.each<[string, string, Range, number, boolean]>([
  ['a percentage', '37', percent, 0.37, false],
  ['a percentage above the range', '150%', percent, 1, true],
  ['pixels between two steps', '12.6', pixels, 13, false],
  ['pixels below the range', '-3000', pixels, -2000, true],
  ['a time', '1:45', time, 105, false],
])('%s, typed as "%s"', (_, text, range, v, clamped) => {
  expect(_wpisanaWartosc(text, range)).toEqual({ v, clamped });
});

test('decibels are turned back along their curve', () => {
  // 1.99 is the first sample shown as 6.0 dB, and one decimal of precision accepts it for 1.995.
  expect(_wpisanaWartosc('6', gain)!.v).toBeCloseTo(1.995, 1);
  expect(_wpisanaWartosc('much', gain)).toBeNull();
});
