import { expect, test } from 'vitest';
import { wave } from '../../../tests/films/wave';
import { seekTo } from './seek';

test('a player that is still on its way elsewhere lands where it was sent last', async () => {
  const player = new Audio(wave(4));
  await new Promise((loaded) => player.addEventListener('loadeddata', loaded, { once: true }));
  player.currentTime = 3;
  expect(await seekTo(player, 1.5)).toBe(true);
  expect(player.currentTime).toBeCloseTo(1.5);
  expect(await seekTo(player, 99)).toBe(true);
  expect(player.currentTime).toBeCloseTo(3.999);
});
