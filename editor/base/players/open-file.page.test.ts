import { expect, test, vi } from 'vitest';
import { zx } from '../bridge';
import { openFile } from './open-file';
import { releasePlayer } from './release-player';

test('while others wait for their drive, a player asks for its film once that answers, and not at all when it is released before', async () => {
  let wakeUp!: (isThere: boolean) => void;
  const asked = vi.spyOn(zx, 'fileExists').mockReturnValue(new Promise((resolve) => (wakeUp = resolve)));
  const players = Array.from({ length: 4 }, () => new Audio());
  const opened = players.map((player) => openFile(player, '/media?p=%2Fnas%2Fa%20b.mp3&at=1'));
  const areOpen = () => players.map((player) => player.hasAttribute('src'));
  expect(areOpen()).toEqual([true, true, false, false]);
  expect(asked).toHaveBeenCalledWith('/nas/a b.mp3');
  releasePlayer(players[3]);
  wakeUp(true);
  await Promise.all(opened);
  expect(areOpen()).toEqual([true, true, true, false]);

  // Who has an answer leaves its place to the next.
  await vi.waitFor(() => expect(players[2].error).not.toBeNull());
  void openFile(players[3], '/media?p=%2Fnas%2Fc.mp3');
  expect(areOpen()[3]).toBe(true);
});
