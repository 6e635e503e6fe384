/*
 * Goes the whole way from a film to its peaks with real files: samples are made in a temporary
 * folder, remembered in the index and read back as peaks. The folders are set in the shared
 * `state` before the first request, since the index is loaded on first use. Counting the `.raw`
 * files tells whether a sound was made again.
 */
import { mkdtempSync, readdirSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { makeFilm, PICTURE, SOUND } from '../../tests/films/make-film';
import { audioCache } from './audio-cache';
import { audioPeaks } from './sound-peaks';
import { state } from '../state';
import { tempClean } from '../files/temp-files';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-samples-'));
const index = join(folder, 'audio-cache.json');
state.dataFolder = folder;
state.TEMP_DIR = mkdtempSync(join(folder, 'temp-'));
// A damaged index must count as an empty one.
writeFileSync(index, '{"damaged');
afterAll(() => rmSync(folder, { recursive: true }));

const prepared = (): string[] => readdirSync(state.TEMP_DIR).filter((name) => name.endsWith('.raw'));

test('a peak for every hundredth of a second counts from the start of the film; the sound is read once for each state of the file', async () => {
  // Its sound begins half a second after the picture.
  const film = makeFilm(join(folder, 'a|b.mkv'), `${PICTURE} -itsoffset 0.5 ${SOUND} -c:a pcm_s16le`);
  // Both are asked for before either is done, so they must share one run.
  const [peaks, again] = await Promise.all([audioPeaks(film), audioPeaks(film)]);
  expect(again).toEqual(peaks);
  expect(peaks!.length / 100).toBeCloseTo(1.5, 1);
  // The sound begins at peak 50, which is 0.5 seconds; the two peaks on either side of it aren't
  // checked.
  expect(new Set(peaks!.subarray(0, 48))).toEqual(new Set([0]));
  expect(Math.min(...peaks!.subarray(52, 100))).toBeGreaterThan(7);
  expect(prepared()).toHaveLength(1);

  await audioPeaks(film);
  expect(prepared()).toHaveLength(1);
  // The index is written 400 ms after the last change, so the test has to wait for it.
  await vi.waitFor(async () =>
    expect(Object.keys(JSON.parse(await readFile(index, 'utf8')))).toEqual([`${film}|raw8k|v2`]),
  );
  // Another change time gives another stamp; the first file stays in the folder, hence two.
  utimesSync(film, 1, 1);
  await audioPeaks(film);
  expect(prepared()).toHaveLength(2);

  await tempClean();
  expect(await audioCache.size()).toBe(0);
  expect(await audioPeaks(film)).toEqual(peaks);
});

test('without a sound there are no peaks, and nothing stays behind', async () => {
  const before = prepared();
  for (const path of [makeFilm(join(folder, 'silent.mp4'), PICTURE), join(folder, 'gone.mp4'), 'a.mp4'])
    expect(await audioPeaks(path)).toBeNull();
  expect(prepared()).toEqual(before);
});
