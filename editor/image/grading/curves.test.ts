/*
 * Checks the curve arithmetic by numbers: single levels through `evalCurve`, then a whole table
 * through `buildLUT`. The cases include lists that are empty, unsorted, damaged or have two points
 * at one level.
 */
import { expect, test } from 'vitest';
import { buildLUT, defaultCurves, evalCurve, type CurvePoint } from './curves';

const points = (...pairs: [number, number][]): CurvePoint[] => pairs.map(([x, y]) => ({ x, y }));

test.each<[string, CurvePoint[], [x: number, y: number][]]>([
  ['none', [], [[0.3, 0.3]]],
  [
    'one',
    points([0.5, 0.2]),
    [
      [0, 0.2],
      [1, 0.2],
    ],
  ],
  ['on one line, in any order', points([1, 1], [0.25, 0.25], [0, 0]), [[0.6, 0.6]]],
  [
    'flat beyond the ends',
    points([0.2, 0.1], [0.8, 0.9]),
    [
      [0.1, 0.1],
      [0.9, 0.9],
    ],
  ],
  ['one above the other', points([0, 0], [0.5, 0.2], [0.5, 0.8], [1, 1]), [[0.5, 0.2]]],
  ['of a damaged file', [null, { x: Number.NaN, y: 1 }] as never, [[0.4, 0.4]]],
])('a curve through points: %s', (_, curve, expected) => {
  for (const [x, y] of expected) expect(evalCurve(curve, x)).toBeCloseTo(y, 10);
});

test('a curve never swings beyond its points', () => {
  // The steep rise followed by a flat stretch is where a plain cubic would overshoot. Between 0.35
  // and 0.6 the slope is 0, so both tangents become 0 and 0.5 gives exactly 0.9.
  const curve = points([0, 0], [0.3, 0.05], [0.35, 0.9], [0.6, 0.9], [1, 1]);
  let before = 0;
  for (let x = 0; x <= 1; x += 0.005) {
    const y = evalCurve(curve, x);
    expect(y).toBeGreaterThanOrEqual(before - 1e-9);
    before = y;
  }
  expect(evalCurve(curve, 0.5)).toBeCloseTo(0.9, 10);
});

test('the common curve acts before those of the colours', () => {
  // The single `rgb` point turns each level into 0.5. Red's curve then makes 1 of it, hence 255;
  // green's default and blue's missing curve leave 0.5, which rounds from 127.5 to 128.
  const table = buildLUT({
    ...defaultCurves(),
    rgb: points([0, 0.5]),
    r: points([0, 0], [0.5, 1], [1, 1]),
    b: undefined,
  });
  expect(table.slice(0, 4)).toEqual(new Uint8Array([255, 128, 128, 255]));
});
