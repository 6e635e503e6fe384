import { expect, test } from 'vitest';
import { plynneFps } from './smooth-slow-motion';

test.each([
  [30, 0.5, 30, 1920, 1080, 60],
  [30, 0.25, 30, 1920, 1080, 120],
  [30, 0.1, 30, 1920, 1080, 120],
  [30, 0.75, 30, 1920, 1080, 40],
  [30, 0.3, 30, 1920, 1080, 100],
  [30, 0.99, 30, 1920, 1080, 0],
  [30, 0.5, 60, 1920, 1080, 0],
  [30, 0.25, 30, 3840, 2160, 60],
  [30, 0.25, 30, 7680, 4320, 0],
  [0, 0.25, 0, 0, 0, 120],
  [30, 0, 30, 1920, 1080, 0],
])('at %d frames, speed %d and a source of %d frames and %d × %d: %d', (fps, speed, source, w, h, expected) =>
  expect(plynneFps(fps, speed, source, w, h)).toBe(expected),
);
