/*
 * Runs planKopiiRoboczej on short lists of ranges and compares the planned pieces: first exact
 * frame numbers and cut times, then widening, joining and the share limit, and last the inputs
 * that give null.
 */
import { expect, test } from 'vitest';
import { planKopiiRoboczej } from './copy-plan';

test('pieces lie exactly on frames of the source', () => {
  const two = [
    { a: 50, b: 51.5 },
    { a: 0, b: 2 },
  ];
  // Widened by 1 s, 50 to 51.5 is 49 to 52.5: frame 1225 up to 1313 (1312.5 rounded up), so 88
  // frames ending at 52.52. ss lies a quarter of a frame, 0.01 s, before 49.
  expect(planKopiiRoboczej(two, 100, 25)).toEqual([
    { k: 0, n: 75, a: 0, b: 3, ss: 0, t: 3 },
    { k: 1225, n: 88, a: 49, b: 52.52, ss: 48.99, t: 3.52 },
  ]);
  const [piece] = planKopiiRoboczej([{ a: 10, b: 20 }], 600, '30000/1001')!;
  // Second 9 is frame 269.73, rounded down; second 21 is 629.37, rounded up to 630.
  expect(piece).toMatchObject({ k: 269, n: 361, t: (361 * 1001) / 30000 });
  expect(piece.ss).toBeCloseTo(8.967292, 6);
  expect(piece.b).toBeCloseTo(21.021, 9);
  // The last frame is the film's.
  expect(planKopiiRoboczej([{ a: 598, b: 610 }], 600, 25)).toMatchObject([{ k: 14_925, n: 75 }]);
});

const ranges = (...pairs: [number, number][]) => pairs.map(([a, b]) => ({ a, b }));

test.each([
  ['near ranges share a piece', ranges([23, 30], [10, 20]), [[9, 31]]],
  ['a range inside another adds nothing', ranges([10, 20], [12, 13]), [[9, 21]]],
  [
    'far ones do not',
    ranges([10, 20], [27, 30]),
    [
      [9, 21],
      [26, 31],
    ],
  ],
  ['wrong ranges do not count', ranges([10, 20], [40, 30], [NaN, 50], [60, Infinity]), [[9, 21]]],
  ['only wrong ranges', ranges([40, 30], [700, 800]), null],
  ['60 % of the film', ranges([1, 359]), null],
  ['hardly less', ranges([1, 358.9]), [[0, 359.9]]],
  ['none', [], null],
  ['unknown', undefined, null],
])('%s', (_, given, expected) => {
  // At 10 frames a second these ends fall on whole frames. 359.9 s stays just under 360, the share
  // of 600 s that gives null.
  const pieces = planKopiiRoboczej(given, 600, 10);
  expect(pieces && pieces.map(({ a, b }) => [a, b])).toEqual(expected);
});

test.each([
  [0, 25],
  [NaN, 25],
  [600, 0],
  [600, NaN],
  [600, ''],
  [600, 'N/A'],
])('a film of %s s with %s frames a second is copied whole', (duration, fps) =>
  expect(planKopiiRoboczej(ranges([10, 20]), duration, fps)).toBeNull(),
);
