/*
 * Checks the samples of a film from ffmpeg's run to the bytes that the caller gets, and when a
 * prepared file is used again. The data folder and the temporary folder are set in `state` before
 * any request, as the index is looked up under the data folder.
 */
import { mkdtempSync, readdirSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { makeFilm, PICTURE, SOUND } from '../../tests/films/make-film';
import { audioCache } from './audio-cache';
import { audioRaw } from './sound-samples';
import { state } from '../state';
import { tempClean } from '../files/temp-files';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-samples-'));
const index = join(folder, 'audio-cache.json');
state.dataFolder = folder;
state.TEMP_DIR = mkdtempSync(join(folder, 'temp-'));
writeFileSync(index, '{"damaged');
afterAll(() => rmSync(folder, { recursive: true }));

const prepared = (): string[] => readdirSync(state.TEMP_DIR).filter((name) => name.endsWith('.raw'));

test('samples count from the start of the film, and are made once for each state of the file', async () => {
  // Its sound begins half a second after the picture.
  const film = makeFilm(join(folder, 'a|b.mkv'), `${PICTURE} -itsoffset 0.5 ${SOUND} -c:a pcm_s16le`);
  const [samples, again] = await Promise.all([audioRaw(film), audioRaw(film)]);
  expect(again).toEqual(samples);
  expect(samples!.length / 8000).toBeCloseTo(1.5, 1);
  // Unsigned bytes have silence at 128. Half a second is 4000 samples, so 3900 and 4100 leave 100
  // on each side of the start.
  expect(new Set(samples!.subarray(0, 3900))).toEqual(new Set([128]));
  expect(Math.max(...samples!.subarray(4100, 8000))).toBeGreaterThan(135);
  expect(prepared()).toHaveLength(1);

  await audioRaw(film);
  expect(prepared()).toHaveLength(1);
  // The key is the path and the job joined together; the cache never takes it apart, so a `|` may
  // stand in the file's name.
  await vi.waitFor(async () =>
    expect(Object.keys(JSON.parse(await readFile(index, 'utf8')))).toEqual([`${film}|raw8k|v2`]),
  );
  utimesSync(film, 1, 1);
  // The old stamp no longer fits, which drops the entry but leaves its file where it is.
  await audioRaw(film);
  expect(prepared()).toHaveLength(2);

  await tempClean();
  expect(await audioCache.size()).toBe(0);
  expect(await audioRaw(film)).toEqual(samples);
});

test('without a sound there are no samples, and nothing stays behind', async () => {
  const before = prepared();
  for (const path of [makeFilm(join(folder, 'silent.mp4'), PICTURE), join(folder, 'gone.mp4'), 'a.mp4'])
    expect(await audioRaw(path)).toBeNull();
  expect(prepared()).toEqual(before);
});
