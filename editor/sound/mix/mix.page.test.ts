import { expect, test, vi } from 'vitest';
import { film } from '../../../tests/films/film';
import type { SoundSegment } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { renderMix } from './mix';

test('the next clips are cut out while the host is still busy with the first', async () => {
  film('video 0-2 2-4 4-6');
  const waiting: ((error: Error) => void)[] = [];
  vi.spyOn(zx, 'audioSegment').mockImplementation(
    () => new Promise<SoundSegment>((_, reject) => waiting.push(reject)),
  );
  const mixing = renderMix(6);
  await expect.poll(() => waiting.length).toBe(3);
  for (const fail of waiting) fail(new Error('gone'));
  expect((await mixing).duration).toBe(6);
});
