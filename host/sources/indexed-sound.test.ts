import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { makeFilm, PICTURE } from '../../tests/films/make-film';
import { indexSound } from './indexed-sound';
import { probeMedia } from './probe';
import { state } from '../state';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-index-'));
state.TEMP_DIR = mkdtempSync(join(folder, 'temp-'));
afterAll(() => rmSync(folder, { recursive: true }));

test.each([
  ['old.mp3', '-ar 11025 -write_xing 0', 'mp3'],
  ['bare.aac', '', 'aac'],
])('%s is copied once, as it sounds', async (name, options, codec) => {
  const sound = makeFilm(join(folder, name), `-f lavfi -i sine=d=3 ${options}`.trim());
  const [copy, same] = await Promise.all([indexSound(sound), indexSound(sound)]);
  expect(await indexSound(sound)).toBe(copy);
  expect(same).toBe(copy);
  expect(await probeMedia(copy)).toMatchObject({ codec, hasVideo: false, duration: expect.closeTo(3, 0) });
});

test('the cover stays behind, and what is no sound is refused', async () => {
  const song = join(folder, 'song.mp3');
  makeFilm(song, `-f lavfi -i sine=d=1 ${PICTURE} -frames:v 1 -c:v mjpeg -disposition:v attached_pic`);
  expect(await probeMedia(await indexSound(song))).toMatchObject({ hasVideo: false });
  const made = readdirSync(state.TEMP_DIR);
  const silent = makeFilm(join(folder, 'silent.mp4'), PICTURE);
  for (const path of [silent, '/gone.mp3']) await expect(indexSound(path)).rejects.toThrow();
  expect(readdirSync(state.TEMP_DIR)).toEqual(made);
});
