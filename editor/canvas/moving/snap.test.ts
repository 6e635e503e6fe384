/*
 * Checks _snapMove by numbers alone, without a page or a project. The cases go from the lines of
 * the frame to those of another clip, then to the choice between both, and end with snapping
 * switched off.
 */
import { expect, test } from 'vitest';
import { _snapMove } from './snap';

const REACH = 24.96;
const across = (p: number) => [{ p, a: null, b: null, obj: false }];

/** Bounds between these corners. */
const box = (x1: number, y1: number, x2: number, y2: number) => ({
  cx: (x1 + x2) / 2,
  cy: (y1 + y2) / 2,
  x1,
  x2,
  y1,
  y2,
});

const move = (cx: number, cy: number, half: number, ...targets: ReturnType<typeof box>[]) =>
  _snapMove(cx, cy, half, half, 1920, 1080, REACH, targets);

test('a box snaps to the frame by its middle and its edges', () => {
  expect(move(965, 300, 100)).toEqual({ x: 960, y: 300, linesX: across(960), linesY: [] });
  // The left edge goes from 10 to 0 and the lower one from 1075 to 1080.
  expect(move(110, 975, 100)).toEqual({ x: 100, y: 980, linesX: across(0), linesY: across(1080) });
});

test('the line of another clip spans all that it joins', () => {
  const { x, y, linesX } = _snapMove(510, 800, 100, 50, 1920, 1080, REACH, [box(400, 250, 600, 350)]);
  expect([x, y]).toEqual([500, 800]);
  // The boxes span 250 to 850 together, and 2% of 1080 adds 21.6 at both ends.
  expect(linesX).toEqual([{ p: 500, a: expect.closeTo(228.4), b: expect.closeTo(871.6), obj: true }]);
});

test('another clip wins over the frame only when it is really nearer', () => {
  const near = (distance: number) => box(963 + distance, 50, 1100, 150);
  // The middle of the box lies 3 px from that of the frame.
  expect(move(963, 800, 10, near(2.995)).linesX).toEqual(across(960));
  // A clip's line must be nearer than 3 - 0.01 = 2.99 px: 2.98 is, 2.995 isn't.
  expect(move(963, 800, 10, near(2.98)).x).toBeCloseTo(965.98);
});

test('without a reach nothing snaps', () => {
  // Even a distance of 0 is more than -1.
  const at = _snapMove(960, 540, 9, 9, 1920, 1080, -1, [box(0, 0, 1920, 1080)]);
  expect(at).toEqual({ x: 960, y: 540, linesX: [], linesY: [] });
});
