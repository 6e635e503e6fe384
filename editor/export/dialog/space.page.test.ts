import { expect, test, vi } from 'vitest';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { film } from '../../../tests/films/film';
import layout from './export-dialog.html?raw';
import { _sprawdzMiejsce } from './space';

test('the export waits until the user has made room, or gives up', async () => {
  document.body.innerHTML = layout;
  film('audio 0-700');
  const place = (free: number) => ({ dir: 'D:\\films', root: 'D:\\', free, total: 1e12 });
  const space = vi.spyOn(zx, 'freeSpace');
  for (const free of [1e9, 1.5e9, 2e9, 1e9]) {
    const disk = place(free);
    space.mockResolvedValueOnce({ out: disk, temp: disk, tenSamDysk: true });
  }
  const ask = vi.spyOn(U, 'ask').mockResolvedValue(true);
  const fits = () => _sprawdzMiejsce('D:\\films\\a.mp4', 10, 610, 1920, 1080, 30);

  expect(await fits()).toBe(true);
  expect(ask).toHaveBeenCalledTimes(2);
  expect(ask.mock.calls[1]).toEqual([
    expect.stringMatching(
      / • D:\\films — needs about 1.7 GB, free 1.3 GB\n\nFree up .* different export folder.$/,
    ),
    'Check again',
    'Cancel',
  ]);
  ask.mockResolvedValue(false);
  expect(await fits()).toBe(false);
  space.mockRejectedValue(new Error('no host'));
  expect(await fits()).toBe(true);
});
