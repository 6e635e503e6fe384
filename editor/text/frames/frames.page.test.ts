/*
 * Checks where the lines of frames run and when their pictures change. Drawing is tested without
 * pixels, by catching the points sent to a canvas; the pictures are compared only as objects. Each
 * test begins with a new project.
 */
import { beforeEach, expect, test } from 'vitest';
import { S } from '../../model/s';
import type { ShapeData } from '../../model/types';
import { draw } from './draw';
import { Frames } from './frames';
import { progress, rasterAt } from './raster';

type Point = [x: number, y: number];

beforeEach(() => S.newProject());

/** Where the frame's lines run when its first `p` are drawn. */
function pointsOf(shape: ShapeData, w: number, h: number, p = 1): Point[] {
  const points: Point[] = [];
  const g = document.createElement('canvas').getContext('2d')!;
  // Shadows both methods on this one context, so points land in the list instead of in a path.
  g.moveTo = g.lineTo = (...point) => void points.push(point);
  draw(g, shape, w, h, p, 0, 1);
  return points;
}

test.each<[style: string, w: number, h: number, first: Point, last?: Point]>([
  ['marker-circle', 900, 560, [189.712, 101.724], [437.152, 14.941]],
  ['underline', 900, 140, [9.711, 54.645]],
  ['cross', 600, 600, [22.277, 19.373]],
])('a seed always gives the same %s', (style, w, h, first, last) => {
  const points = pointsOf(Frames.defaults(style), w, h);
  // Within 0.0005, so that only the last digits of the arithmetic may differ.
  const near = ([x, y]: Point): unknown[] => [expect.closeTo(x, 3), expect.closeTo(y, 3)];
  expect(points[0]).toEqual(near(first));
  if (last) expect(points.at(-1)).toEqual(near(last));
  // Another seed has to move the very first point.
  expect(pointsOf({ ...Frames.defaults(style), seed: 2 }, w, h)[0]).not.toEqual(near(first));
});

test('a frame draws itself on, cut in the middle of a side, and quickly at first', () => {
  const frame = { ...Frames.defaults('simple'), thick: 10, draw: 0.6 };
  // Half of the time already gives 1 - 0.5 ** 3 = 0.875 of the line, and long after the end it
  // stays at 1.
  expect([0, 0.3, 0.6, 9].map((second) => progress(frame, second))).toEqual([0, 0.875, 1, 1]);
  // 400 and 200 units long, from the top left corner on.
  expect(pointsOf(frame, 410, 210, 0.75)).toEqual([
    [5, 5],
    [405, 5],
    [405, 205],
    [105, 205],
  ]);
  expect(pointsOf(frame, 410, 210, 0)).toHaveLength(0);
});

test.each<[style: string, changes: Partial<ShapeData>, moves: boolean]>([
  ['marker-circle', {}, true],
  ['simple', {}, false],
  ['simple', { march: 1 }, false],
  ['dots', { march: 1 }, true],
  ['film', { draw: 2 }, false],
  ['no such style', { draw: 2 }, false],
])('%s with %o is drawn anew over time: %s', (style, changes, moves) => {
  const clip = S.makeClip(null, 10, 4);
  clip.shape = { ...Frames.defaults(style), style, ...changes };
  const pictureAt = (time: number) => rasterAt(clip, clip.shape!, time);
  // The same object at both times means that the picture was kept, another one that it was drawn
  // anew.
  expect(pictureAt(10.1) !== pictureAt(10.2)).toBe(moves);
});
