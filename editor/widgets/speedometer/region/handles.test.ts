/*
 * Checks the geometry of the frame on plain boxes, without a page: which part a point takes and
 * with what cursor, then how the box follows a drag, both upright and turned by 90 degrees.
 */
import { expect, test } from 'vitest';
import { _dragBox, _regionHitBox, cursorOf } from './handles';

const box = { cx: 500, cy: 300, w: 100, h: 60, rot: 0 };
const turned = { ...box, rot: 90 };

test('the frame is taken at its corners, its sides and within', () => {
  const cursorAt = (frame: typeof box, x: number, y: number): string | null => {
    const hit = _regionHitBox(frame, { x, y }, 1);
    return hit && cursorOf(hit, frame);
  };
  const around = (frame: typeof box, points: [number, number][]) =>
    points.map(([x, y]) => cursorAt(frame, 500 + x, 300 + y));
  // (54, -33) is outside the corner but within reach; (60, 0) is 10 pixels off the side and takes
  // nothing.
  expect(
    around(box, [
      [-50, -30],
      [54, -33],
      [50, 0],
      [0, 30],
      [0, 0],
      [60, 0],
    ]),
  ).toEqual(['nwse-resize', 'nesw-resize', 'ew-resize', 'ns-resize', 'move', null]);
  expect(
    around(turned, [
      [0, 50],
      [30, 0],
    ]),
  ).toEqual(['ns-resize', 'ew-resize']);
  // Reach shrinks inside a small frame, or its middle would count as a corner.
  const small = { ...box, w: 12, h: 12 };
  expect(around(small, [[0, 0]])).toEqual(['move']);
});

test('the side under the mouse follows it, and the opposite one stays', () => {
  const [from, to] = [
    { x: 550, y: 300 },
    { x: 400, y: 330 },
  ];
  // The left side stays at 450; the mouse is past it, so the width stops at 12 and the middle
  // lands at 456.
  expect(_dragBox(box, { sx: 1, sy: 0 }, from, to, 12)).toMatchObject({ cx: 456, cy: 300, w: 12, h: 60 });
  expect(_dragBox(box, { sx: 0, sy: 0 }, from, to, 12)).toMatchObject({ cx: 350, cy: 330, w: 100 });
  // Turned by 90 degrees, the box's right side points down: 20 pixels lower gives a width of 120
  // and moves the middle down by 10.
  const taller = _dragBox(turned, { sx: 1, sy: 0 }, { x: 500, y: 350 }, { x: 520, y: 370 }, 12);
  expect(taller).toMatchObject({ cx: 500, cy: 310, w: 120, h: 60 });
});
