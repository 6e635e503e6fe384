/*
 * Compares the bytes of ivfWriter with written-out headers, for a first and a later frame.
 */
import { expect, test } from 'vitest';
import { ivfWriter } from './ivf';

test('frames carry their length and number; the first one also the header of the file', () => {
  const film = { width: 3840, height: 2160, fps: 60 };
  const write = ivfWriter(film);
  const [first, second] = [new Uint8Array(5).fill(7), new Uint8Array(300).fill(8)];
  // Numbers are little-endian: 000f is 3840, 7008 is 2160 and 3c is 60.
  expect(write(first).toString('hex')).toBe(
    '444b49460000200041563031000f70083c000000010000000000000000000000' +
      '050000000000000000000000' +
      '07'.repeat(5),
  );
  // 2c01 is 300, the length; the 1 after it is the frame's number.
  expect(write(second).toString('hex')).toBe(`2c0100000100000000000000${'08'.repeat(300)}`);
  // Each writer counts for itself, so a new one begins with the file header again.
  expect(ivfWriter(film)(first)).toHaveLength(32 + 12 + 5);
});
