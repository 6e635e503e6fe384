import { expect, test } from 'vitest';
import { workBuffer } from '../../base/surface';
import { _drawVignette } from './vignettes';

/** Greys at the middle, near the right edge and in the corner of a grey picture of 200 × 100 pixels. */
test.each([
  ['none', 1, [128, 128, 128]],
  ['toString', 1, [128, 128, 128]],
  ['dark', 1, [128, 55, 42]],
  ['light', 5, [128, 201, 214]],
  ['strong', 0.75, [128, 29, 15]],
  ['frame', 0.5, [128, 64, 64]],
])('%s', (type, strength, expected) => {
  const g = workBuffer({ willReadFrequently: true })(240, 140);
  g.fillStyle = 'rgb(128 128 128)';
  g.fillRect(0, 0, 240, 140);
  g.translate(120, 70);
  g.filter = 'invert(1)';
  _drawVignette(g, { type, strength }, 200, 100);
  const greys = [
    [120, 70],
    [217, 70],
    [217, 22],
  ].map(([x, y]) => g.getImageData(x, y, 1, 1).data[0]);
  expect(greys.map((grey, i) => Math.abs(grey - expected[i]) <= 2 || grey)).toEqual([true, true, true]);
  expect(g.getImageData(221, 70, 1, 1).data[0]).toBe(128);
});
