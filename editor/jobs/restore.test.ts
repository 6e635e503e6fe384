import { expect, test, vi } from 'vitest';
import { film } from '../../tests/films/film';
import { zx } from '../base/bridge';
import { U } from '../base/u';
import { S } from '../model/s';
import { restoreWorkFiles } from './restore';

test('Cancel ends the whole job, says how many clips have no film yet, and keeps their settings', async () => {
  const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
  const { A, B, C, D } = film('video 0-2 2-4 4-6 6-8');
  const file = { path: '/gone.mp4', srcIn: 0, srcDur: 2 };
  for (const clip of [A, B, C])
    Object.assign(clip, { reversed: true, reverse: { ...file, srcIn: clip.start } });
  Object.assign(D, { stabilized: true, stab: file });
  Object.assign(C.audio, { denoise: true, denoisePath: '/gone.wav' });
  vi.spyOn(zx, 'fileExists').mockImplementation(async (path) => path === '/back.mp4');
  const on = vi.spyOn(zx, 'on').mockReturnValue();
  const bar = vi.spyOn(U.progress, 'start').mockReturnValue();
  vi.spyOn(zx, 'jobCancel').mockResolvedValue(true);
  const cancelled = new Error('cancelled');
  vi.spyOn(zx, 'reverse')
    .mockResolvedValueOnce('/back.mp4')
    // The cancel of another job.
    .mockRejectedValueOnce(cancelled)
    .mockImplementationOnce(async () => {
      const news = on.mock.lastCall![1] as (news: object) => void;
      news({ job: 'clip', pct: 10, file: '' });
      bar.mock.lastCall![1]!();
      throw cancelled;
    });
  const stabilise = vi.spyOn(zx, 'stabilise');
  expect(await restoreWorkFiles()).toBe(false);
  expect(toast).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('yet: 3'));
  expect([stabilise.mock.calls.length, C.reversed, C.audio.denoise]).toEqual([0, true, true]);
});

test('an undo keeps the films that were made anew while the user worked, and brings back clips with theirs', async () => {
  const { A, B } = film('video 0-2 2-4');
  for (const clip of [A, B])
    Object.assign(clip, { reversed: true, reverse: { path: '/gone.mp4', srcIn: clip.start, srcDur: 2 } });
  vi.spyOn(zx, 'fileExists').mockImplementation(async (path) => path === '/back.mp4');
  vi.spyOn(zx, 'reverse').mockResolvedValue('/back.mp4');
  const done = restoreWorkFiles();
  S.edit(() => S.project.tracks.forEach((track) => (track.clips = track.clips.filter((clip) => clip === A))));
  await done;
  S.undo();
  expect([...S.everyClip()].map(({ reverse }) => reverse!.path)).toEqual(['/back.mp4', '/back.mp4']);
});
