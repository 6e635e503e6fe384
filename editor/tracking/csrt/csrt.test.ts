/*
 * Runs the tracker on a computed scene: `colourAt` paints a patterned square on a patterned
 * ground, and `from` samples it into the pixels that the tracker asks for. The tests move the
 * shared `object` between updates and compare the tracker's answer with it.
 */
import { expect, test } from 'vitest';
import { CSRT } from './csrt';
import type { Grab } from './options';

const noise = (a: number, b: number): number => {
  // The same cell gets the same value in each frame; subtracting the floor keeps it from 0 up to
  // 1, also for negative sines.
  const value = Math.sin(127.1 * a + 311.7 * b) * 43758.5453;
  return value - Math.floor(value);
};

type Colour = [r: number, g: number, b: number];

/** A chequered object on a coarser ground of other colours. */
const object = { x: 200, y: 150, zoom: 1 };

function colourAt(x: number, y: number): Colour {
  // Undoing the zoom here makes the object's squares grow with it, while those of the ground stay
  // 16 wide.
  const u = (x - object.x) / object.zoom;
  const v = (y - object.y) / object.zoom;
  if (Math.abs(u) < 30 && Math.abs(v) < 30) {
    const c = noise(Math.floor((u + 30) / 10), Math.floor((v + 30) / 10) + 50);
    return [200 * c + 55, 40 + 60 * c, 30];
  }
  const c = noise(Math.floor(x / 16) + 100, Math.floor(y / 16));
  return [40, 60 + 80 * c, 90 + 100 * c];
}

/** Each pixel is the mean of four points. */
const from =
  (colour: (x: number, y: number) => Colour): Grab =>
  (cx, cy, w, h, size) => {
    const pixels = new Uint8ClampedArray(size * size * 4).fill(255);
    for (let i = 0; i < size * size; i++) {
      const points = [0.25, 0.75].flatMap((dx) =>
        [0.25, 0.75].map((dy) =>
          colour(
            cx + (((i % size) + dx) / size - 0.5) * w,
            cy + ((Math.floor(i / size) + dy) / size - 0.5) * h,
          ),
        ),
      );
      for (const channel of [0, 1, 2])
        pixels[4 * i + channel] = points.reduce((sum, point) => sum + point[channel], 0) / 4;
    }
    return pixels;
  };

test('an object is followed while it moves and grows, and kept in mind while it is hidden', () => {
  // Read anew for each point, so a change shows in the next grab.
  let isHidden = false;
  const track = CSRT.create({ grab: from((x, y) => (isHidden ? [128, 128, 128] : colourAt(x, y))) });
  track.init({ x: 170, y: 120, w: 60, h: 60 });
  const error = () => Math.hypot(track.cx - object.x, track.cy - object.y);
  for (let i = 0; i < 20; i++) {
    object.x += 6;
    object.y -= 3;
    const { ok, psr } = track.update();
    expect(ok).toBe(true);
    expect(psr).toBeGreaterThan(10);
    expect(error()).toBeLessThan(1);
  }
  for (let i = 0; i < 20; i++) {
    // Twenty equal factors multiply to 1.5.
    object.zoom *= 1.5 ** (1 / 20);
    track.update();
  }
  expect(Math.abs(track.scale - 1.49)).toBeLessThan(0.04);

  const before = { cx: track.cx, cy: track.cy, scale: track.scale };
  isHidden = true;
  expect(track.update()).toMatchObject({ ok: false, psr: 0, ...before });
  isHidden = false;
  // A copy, as comparing the array with itself would prove nothing.
  const filter = track.hRe.slice();
  // Starts 40 pixels off and must find the object, yet leave place, scale, `psr` and filter as
  // they were.
  const found = track.probe(track.cx + 40, track.cy);
  expect(Math.abs(found.cx - object.x)).toBeLessThan(3);
  expect(track).toMatchObject({ ...before, psr: 0 });
  expect(track.hRe).toEqual(filter);
  expect(track.update().ok).toBe(true);
});

test('without its refinements the tracker still follows, at a fixed size', () => {
  // The first test leaves the object at (320, 90) with zoom 1.5.
  Object.assign(object, { x: 200, y: 150, zoom: 1 });
  const track = CSRT.create({
    grab: from(colourAt),
    useScale: false,
    useChannelWeights: false,
    useSpatialMask: false,
  });
  track.init({ x: 170, y: 120, w: 60, h: 60 });
  object.x += 10;
  expect(track.update()).toMatchObject({ ok: true, w: 60, scale: 1 });
  expect(Math.abs(track.cx - object.x)).toBeLessThan(1.5);
});
