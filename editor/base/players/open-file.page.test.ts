import { expect, test, vi } from 'vitest';
import { zx } from '../bridge';
import { openFile } from './open-file';
import { releasePlayer } from './release-player';

test('a player asks for its film once the drive answers, and not at all when it is released before', async () => {
  let wakeUp!: (isThere: boolean) => void;
  const asked = vi.spyOn(zx, 'fileExists').mockReturnValue(new Promise((resolve) => (wakeUp = resolve)));
  const [kept, released] = [new Audio(), new Audio()];
  const opened = [kept, released].map((player) => openFile(player, '/media?p=%2Fnas%2Fa%20b.mp3&at=1'));
  releasePlayer(released);
  expect(asked).toHaveBeenCalledWith('/nas/a b.mp3');
  expect(kept.hasAttribute('src')).toBe(false);
  wakeUp(true);
  await Promise.all(opened);
  expect([kept, released].map((player) => player.hasAttribute('src'))).toEqual([true, false]);
});
