/*
 * Checks that overlapping clips are pushed right until none overlaps, and that contact within the
 * tolerance isn't an overlap. Spans are written as [start, end], though clips store a start and a
 * duration.
 */
import { beforeEach, expect, test } from 'vitest';
import { enforceNoOverlap } from './no-overlap';
import { S } from '../s';

beforeEach(() => S.newProject());

// The last number is how many clips move. In the fourth row, sorting puts [4, 9] second; it moves
// to [5, 10], which pushes [5, 6] on to [10, 11], so two moved.
test.each([
  [
    [
      [0, 5],
      [3, 4],
    ],
    [
      [0, 5],
      [5, 6],
    ],
    1,
  ],
  [
    [
      [0, 5],
      [4, 8],
      [20, 25],
    ],
    [
      [0, 5],
      [5, 9],
      [20, 25],
    ],
    1,
  ],
  [
    [
      [2, 5],
      [2, 3],
    ],
    [
      [2, 3],
      [3, 6],
    ],
    1,
  ],
  [
    [
      [4, 9],
      [0, 5],
      [5, 6],
    ],
    [
      [0, 5],
      [5, 10],
      [10, 11],
    ],
    2,
  ],
  [
    [
      [0, 5],
      [4.99995, 8],
    ],
    [
      [0, 5],
      [4.99995, 8],
    ],
    0,
  ],
])('%j becomes %j', (before, after, moved) => {
  const track = S.project.tracks[1];
  track.clips = before.map(([start, end]) => S.makeClip(null, start, end - start));
  const spans = (): number[][] => track.clips.map(({ start, duration }) => [start, start + duration]);

  // Locked, the track must stay exactly as given, even its unsorted order.
  track.locked = true;
  expect(enforceNoOverlap()).toBe(0);
  expect(spans()).toEqual(before);
  track.locked = false;
  expect(enforceNoOverlap()).toBe(moved);
  expect(spans()).toEqual(after);
});

test('stretches that only touch a clip do not overlap it', () => {
  const clip = S.makeClip(null, 10, 5);
  // Against a clip from 10 to 15, 10.00005 lies within the tolerance of 0.0001 and 10.001 beyond
  // it.
  const spans: [number, number][] = [
    [5, 10.00005],
    [14.99995, 20],
    [5, 10.001],
    [12, 13],
    [9, 16],
  ];
  expect(spans.map(([start, end]) => S.overlaps(start, end, clip))).toEqual([false, false, true, true, true]);
});
