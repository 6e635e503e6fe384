import { expect, test } from 'vitest';
import { patchesOf } from './patches';
import type { Frame } from './types';

/** Red grows to the right, green downwards. */
function slopes(width: number, height: number): Frame {
  const pixels = Array.from({ length: width * height }, (_, i) => [
    (255 * ((i % width) + 0.5)) / width,
    (255 * (Math.floor(i / width) + 0.5)) / height,
    0,
    255,
  ]);
  return { data: Uint8ClampedArray.from(pixels.flat()), width, height };
}

test.each([
  [20, 30, 0],
  [70, 60, 0],
  [300, 200, 0],
  [40, 240, 0],
  [150, 130, 0.5],
])('a patch of %i × %i pixels, turned by %f, shows them in their places', (w, h, angle) => {
  const frame = slopes(400, 300);
  const [x, y, size] = [210, 140, 32];
  const patch = patchesOf(() => frame, { x, y, w, h, angle })(x, y, w, h, size);
  for (const [column, row] of [
    [1, 1],
    [30, 2],
    [15, 16],
    [4, 29],
  ] as const) {
    const [u, v] = [((column + 0.5) / size - 0.5) * w, ((row + 0.5) / size - 0.5) * h];
    const place = [
      (x + u * Math.cos(angle) - v * Math.sin(angle)) / 400,
      (y + u * Math.sin(angle) + v * Math.cos(angle)) / 300,
    ];
    const at = 4 * (row * size + column);
    place.forEach((part, i) => expect(Math.abs(patch[at + i] - 255 * part)).toBeLessThan(1.1));
  }
});
