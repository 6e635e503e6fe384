/*
 * Runs `followFrom` with the real tracker on drawn frames. Each test marks the object in a first
 * frame and then feeds further ones to the returned function. That function keeps place, speed and
 * hidden frames between calls, so their order matters.
 */
import { expect, test } from 'vitest';
import { followFrom } from './follow';
import type { Frame, Point } from './types';

const SIZE = { width: 320, height: 180 };

const frame = (light: number): Frame => ({
  data: new Uint8ClampedArray(4 * SIZE.width * SIZE.height).fill(light),
  ...SIZE,
});
/** Something stands right before the camera. */
const HIDDEN = frame(128);

/** A chequered object on a quiet ground. */
function frameWith(object: Point): Frame {
  const made = frame(0);
  for (let i = 0; i < SIZE.width * SIZE.height; i++) {
    const [x, y] = [i % SIZE.width, Math.floor(i / SIZE.width)];
    const [u, v] = [x - object.x, y - object.y];
    const isObject = Math.abs(u) < 15 && Math.abs(v) < 15;
    // From 0 to 4: the middle, u = v = 0, gives (2 * 7 + 2 * 3) % 5 = 0.
    const tile = (Math.floor((u + 15) / 6) * 7 + Math.floor((v + 15) / 6) * 3) % 5;
    const ground = 90 + 30 * Math.sin(x / 9) * Math.cos(y / 7);
    made.data.set(isObject ? [250 - 40 * tile, 40 * tile, 30] : [ground, ground + 20, ground], 4 * i);
  }
  return made;
}

/** Out of the frame. */
const GONE = { x: -99, y: 0 };

const marked = { x: 60, y: 90, w: 30, h: 30, angle: 0 };

test('a hidden object is taken to go on, ever slower, and is found again where it comes out', () => {
  const at = (i: number): Point => ({ x: 60 + 4 * i, y: 90 });
  const find = followFrom(frameWith(at(0)), marked);
  // A precision of -0.5 allows 10 ** 0.5 / 2, about 1.6 pixels.
  for (let i = 1; i <= 8; i++) expect(find(frameWith(at(i))).cx).toBeCloseTo(at(i).x, -0.5);
  // Seven frames, because the eighth hidden one starts a search.
  const ways = [HIDDEN, ...Array<Frame>(6).fill(frameWith(GONE))].map((next) => find(next));
  expect(ways.every(({ isWeak }) => isWeak)).toBe(true);
  const steps = ways.slice(1).map(({ cx }, i) => cx - ways[i].cx);
  // At a speed of 4 the first step is 4 * 0.88 ** 2, about 3.1.
  expect(steps.every((step, i) => step > 0 && step < (steps[i - 1] ?? 4))).toBe(true);
  // Out of reach of a single look.
  const place = { x: ways.at(-1)!.cx + 50, y: 90 };
  // Still weak, but the search moves the tracker: its places lie about 0.55 * 3 * 30 = 49.5 pixels
  // apart.
  find(frameWith(place));
  expect(find(frameWith(place)).cx).toBeCloseTo(place.x, -0.5);
});

test('a turned box follows in the directions of the film', () => {
  const find = followFrom(frameWith({ x: 60, y: 90 }), { ...marked, angle: 0.5 });
  const { cx, cy, isWeak } = find(frameWith({ x: 66, y: 87 }));
  expect(isWeak).toBe(false);
  expect(Math.hypot(cx - 66, cy - 87)).toBeLessThan(1.5);
});

test('after a cut the object is found wherever it is, and nothing else is taken for it', () => {
  const find = followFrom(frameWith({ x: 60, y: 90 }), marked);
  const far = { x: 270, y: 40 };
  const found = find(frameWith(far), true);
  expect(found.isWeak).toBe(false);
  expect(Math.hypot(found.cx - far.x, found.cy - far.y)).toBeLessThan(2);
  // A search without a sure find returns to where it began.
  const kept = find(frameWith(GONE), true);
  expect(kept).toMatchObject({
    isWeak: true,
    cx: expect.closeTo(far.x, -0.5),
    cy: expect.closeTo(far.y, -0.5),
  });
});
