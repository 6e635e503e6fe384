/*
 * Checks the search for cuts with the real ffmpeg on a film of three joined scenes, then the
 * reading of the log and the choice of threshold on made-up input.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { makeFilm } from '../../tests/films/make-film';
import { runFfmpeg } from '../ffmpeg/ffmpeg';
import { scenyArgs, scenyZLogu } from './scene-args';

test('cuts are found in a stretch of a film, counted from its start', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'tavelo-scenes-'));
  // The scenes last 1, 2 and 3 s, so the cuts lie at 1 and 3.
  const scenes = ['testsrc2', 'smptebars', 'mandelbrot'].map((scene) => `${scene}=s=320x180:r=10`);
  const inputs = scenes.map((scene, i) => `-f lavfi -t ${i + 1} -i ${scene}`).join(' ');
  const src = makeFilm(join(folder, 'film.mp4'), `${inputs} -filter_complex concat=n=3`);
  const find = async (start: number, duration: number) =>
    scenyZLogu(await runFfmpeg(scenyArgs({ src, tracks: [], start, duration, czulosc: 'std' })), duration, 0);
  expect(await find(0, 0)).toEqual([1, 3]);
  // What is left of calculating with seconds.
  expect(await find(0.1 + 0.2 - 0.3, 2)).toEqual([1]);
  // A cut exactly 0.5 s from the start stays; only less is too short.
  expect(await find(0.5, 4)).toEqual([0.5, 2.5]);
  rmSync(folder, { recursive: true });
});

// In the first row 0.2 is too near the start, 3.3 too near 3, and 9.8 too near the end. A duration
// of 0 sets no end, so the last row keeps 9.8004, rounded to milliseconds.
test.each([
  [[3, 0.2, 3.3, 9.8], 10, 0.5, [3]],
  [[0.2, 3, 3.3, 7.9], 8.4, 0, [3, 7.9]],
  [[0.2, 3, 3.3, 8], 8.4, 0, [3]],
  [[0.2, 3, 3.3, 9.8004], 0, 0.25, [3, 3.3, 9.8]],
])('of cuts at %j in %d s, %d s apart, stay %j', (times, duration, shortest, expected) => {
  const log = times.map((time) => `[scdet @ 0x5] lavfi.scd.score: 28.442, lavfi.scd.time: ${time}\n`);
  expect(scenyZLogu(`frame= 1 time=00:00:01.00\r${log.join('')}`, duration, shortest)).toEqual(expected);
});

// Every plain object inherits "constructor"; it must count as unknown and get the usual 10.
test.each([
  ['low', 16],
  ['high', 6],
  ['constructor', 10],
])('sensitivity "%s"', (czulosc, threshold) => {
  const args = scenyArgs({ src: '/a.mp4', tracks: [], start: 0, duration: 0, czulosc: czulosc as 'std' });
  expect(args).toContain(`scale=320:-2,scdet=threshold=${threshold}:sc_pass=0`);
});
