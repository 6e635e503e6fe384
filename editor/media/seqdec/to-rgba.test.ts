/*
 * Checks `toRgba` on single colours, with limited and full range, against known results.
 */
import { expect, test } from 'vitest';
import { toRgba } from './to-rgba';

test.each([
  ['HD', 'bt709', false, [27, 206, 121], [0, 0, 178]],
  ['HD', 'bt709', false, [235, 128, 128], [255, 255, 255]],
  ['HD', 'bt709', false, [153, 53, 45], [11, 220, 1]],
  ['old television', 'smpte170m', false, [81, 90, 240], [254, 0, 0]],
  ['a telephone', 'bt709', true, [54, 99, 255], [254, 0, 0]],
] as const)('the colours of %s, %s, full range %s: %j is %j', (_, matrix, fullRange, [y, u, v], expected) => {
  const pixels = new Int32Array(4);
  toRgba(Uint8Array.of(y, y, y, y, u, v), pixels, 2, { matrix, fullRange });
  // The four pixels share one colour; byte 12 starts the last, so the lower row is checked too.
  expect([...new Uint8Array(pixels.buffer, 12)]).toEqual([...expected, 255]);
});
