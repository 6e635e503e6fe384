/*
 * Checks how `renderMix` asks the host for sound: several cuts at a time, and one cut for clips
 * that lie close together in a file. The host's call is replaced by one that waits or fails, and
 * as failed clips are left out, the mix still comes to its end.
 */
import { expect, test, vi } from 'vitest';
import { film } from '../../../tests/films/film';
import type { SoundSegment } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { renderMix } from './mix';

test('the next clips are cut out while the host is still busy with the first', async () => {
  const { A, B, C } = film('video 0-2 2-4 4-6');
  [A, B, C].forEach((clip, i) => (clip.in = 300 * i));
  const waiting: ((error: Error) => void)[] = [];
  vi.spyOn(zx, 'audioSegment').mockImplementation(
    () => new Promise<SoundSegment>((_, reject) => waiting.push(reject)),
  );
  const mixing = renderMix(6);
  await expect.poll(() => waiting.length).toBe(3);
  for (const fail of waiting) fail(new Error('cancelled'));
  expect((await mixing).duration).toBe(6);
});

test('clips that begin close together in a file share a piece of its sound, or get their own if it fails', async () => {
  const { A, B, C, D } = film('video 0-2 2-4 4-6 6-8');
  [290, 12, 301, 100].forEach((second, i) => ([A, B, C, D][i].in = second));
  D.audio.denoise = true;
  const cutOut = vi.spyOn(zx, 'audioSegment').mockReset().mockRejectedValue(new Error('damaged'));
  await renderMix(8);
  const asked = cutOut.mock.calls.map(([{ ss, t }]) => `${ss}-${ss + t}`);
  // A and B share 11 to 293: seconds 12 to 292 with half a second around them, in whole seconds. D
  // has a margin of 3 for its noise removal.
  expect(asked.slice(0, 3)).toEqual(['11-293', '300-304', '97-105']);
  // D had its own cut already and isn't tried again. The order of the retries doesn't matter,
  // hence the sorting.
  expect(asked.slice(3).sort()).toEqual(['11-15', '289-293', '300-304']);
});
