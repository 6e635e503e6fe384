import { expect, test, vi } from 'vitest';
import { wave } from '../../tests/films/wave';
import { U } from '../base/u';
import { AudioEng } from './audio-eng';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});

test('one of two sounds plays at a time, from where the clip begins, and a second click stops it', async () => {
  const players: HTMLAudioElement[] = [];
  const RealAudio = Audio;
  vi.stubGlobal('Audio', function record(url: string) {
    const player = new RealAudio(url);
    players.push(player);
    return player;
  });
  vi.spyOn(U, 'toFileURL').mockImplementation((path) => (path === '/gone.wav' ? 'data:,' : wave(20)));

  AudioEng.playCompare('/film.mp4', 12, 'Original');
  expect(toast).toHaveBeenLastCalledWith('▶ Original (8 s) — click again to stop');
  await expect.poll(() => players[0].currentTime).toBeGreaterThan(12);
  AudioEng.playCompare('/clean.wav', 99, 'After denoising');
  expect(players[0].paused).toBe(true);
  // Begun past the end, it is over at once: the next click plays it again.
  await expect.poll(() => players[1].hasAttribute('src')).toBe(false);
  AudioEng.playCompare('/clean.wav', 3, 'After denoising');
  await expect.poll(() => players[2].currentTime).toBeGreaterThan(3);
  AudioEng.playCompare('/clean.wav', 3, 'After denoising');
  expect([players.length, players[2].paused]).toEqual([3, true]);

  AudioEng.playCompare('/gone.wav', 0, 'Original');
  await expect.poll(() => toast.mock.lastCall).toEqual(["Couldn't play the file", true]);
});
