import { expect, test } from 'vitest';
import { seekTo } from './seek';

/** Four seconds of silence. */
function silence(): Blob {
  const rate = 8000;
  const size = 4 * rate;
  const [riff, wave, fmt, data] = [0x46464952, 0x45564157, 0x20746d66, 0x61746164];
  // One channel of 8 bits, uncompressed.
  const header = [riff, 36 + size, wave, fmt, 16, 0x00010001, rate, rate, 0x00080001, data, size];
  return new Blob([new Uint32Array(header), new Uint8Array(size).fill(128)]);
}

test('a player that is still on its way elsewhere lands where it was sent last', async () => {
  const player = new Audio(URL.createObjectURL(silence()));
  await new Promise((loaded) => player.addEventListener('loadeddata', loaded, { once: true }));
  player.currentTime = 3;
  expect(await seekTo(player, 1.5)).toBe(true);
  expect(player.currentTime).toBeCloseTo(1.5);
  expect(await seekTo(player, 99)).toBe(true);
  expect(player.currentTime).toBeCloseTo(3.999);
});
