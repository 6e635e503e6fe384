import { mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { makeFilm, PICTURE, SOUND } from '../../tests/films/make-film';
import { indexFile } from './indexed-file';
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
  const [copy, same] = await Promise.all([indexFile(sound), indexFile(sound)]);
  expect(await indexFile(sound)).toBe(copy);
  expect(same).toBe(copy);
  expect(await probeMedia(copy)).toMatchObject({ codec, hasVideo: false, duration: expect.closeTo(3, 0) });
});

test('a piece cut out of a film begins at 0', async () => {
  const film = makeFilm(join(folder, 'film.mp4'), `${PICTURE} ${SOUND} -g 15`);
  makeFilm(join(folder, 'piece-%d.mp4'), `-i ${film} -f segment -segment_time 0.5 -c copy`);
  const piece = join(folder, 'piece-1.mp4');
  expect((await probeMedia(piece))!.start).toBeGreaterThan(0.4);
  const copy = await probeMedia(await indexFile(piece));
  expect(copy).toMatchObject({ hasVideo: true, hasAudio: true, start: 0, duration: expect.closeTo(0.5, 0) });
});

test('the cover stays behind, and what is no film or sound is refused', async () => {
  const song = join(folder, 'song.mp3');
  makeFilm(song, `-f lavfi -i sine=d=1 ${PICTURE} -frames:v 1 -c:v mjpeg -disposition:v attached_pic`);
  expect(await probeMedia(await indexFile(song))).toMatchObject({ hasVideo: false });
  const made = readdirSync(state.TEMP_DIR);
  const text = join(folder, 'text.mp4');
  writeFileSync(text, 'no film');
  for (const path of [text, '/gone.mp3']) await expect(indexFile(path)).rejects.toThrow();
  expect(readdirSync(state.TEMP_DIR)).toEqual(made);
});
