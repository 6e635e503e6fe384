import { mkdirSync, mkdtempSync, readdirSync, rmSync, statSync, utimesSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import type { ProxyPiece, WorkCopyOptions } from '../../common/bridge';
import { frameNumbers, makeFilm, numbered, SOUND } from '../../tests/films/make-film';
import { jobCancel } from '../ffmpeg/long-job';
import { probeMedia } from '../sources/probe';
import { state } from '../state';
import { workCopy, workCopySize } from './work-copy';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-copies-'));
afterAll(() => rmSync(folder, { recursive: true }));

beforeEach(() => {
  state.TEMP_DIR = join(folder, 'temp');
  rmSync(state.TEMP_DIR, { recursive: true, force: true });
  mkdirSync(state.TEMP_DIR);
});

const H264 = '-pix_fmt yuv420p -sc_threshold 0';
const camera = makeFilm(join(folder, 'camera.mp4'), `${numbered(10, 20)} ${SOUND} ${H264} -g 50`);
const shows = (...pairs: [number, number][]): WorkCopyOptions => ({
  sekwencyjnie: false,
  zakresy: pairs.map(([a, b]) => ({ a, b })),
});

test('only what the clips show is copied, and only once', async () => {
  const options = shows([15, 16], [5, 6]);
  const bytes = await workCopySize(camera, options);
  // At 8 Mbit/s, with a reserve.
  expect(bytes).toBe(6_600_000);
  const pieces = (await workCopy(camera, options)) as ProxyPiece[];
  expect(pieces).toMatchObject([
    { a: 4, b: 7 },
    { a: 14, b: 17 },
  ]);
  for (const { a, path } of pieces)
    expect(frameNumbers(path)).toEqual(Array.from({ length: 30 }, (_, i) => a * 10 + i));

  const files = () => pieces.map(({ path }) => statSync(path).ino);
  const before = files();
  expect(await workCopySize(camera, options)).toBe(0);
  expect(await workCopy(camera, options)).toEqual(pieces);
  expect(files()).toEqual(before);
});

test('films whose picture begins later than their sound keep the time of every frame', async () => {
  const late = makeFilm(
    join(folder, 'late.mkv'),
    `-f lavfi -i sine=d=20 -itsoffset 0.07 -i ${camera} -map 0 -map 1:v -c:v copy`,
  );
  const [piece] = (await workCopy(late, shows([5, 6]))) as ProxyPiece[];
  const whole = (await workCopy(late, shows([0, 15]))) as ProxyPiece[];
  expect(piece.a).toBeCloseTo(3.97);
  expect(frameNumbers(piece.path).slice(0, 3)).toEqual([39, 40, 41]);
  expect(whole[0].a).toBeCloseTo(0.07);
  expect(frameNumbers(whole[0].path)).toEqual(frameNumbers(camera));
});

test('screen recordings stand still in the copy as long as in the film, also at its ends', async () => {
  const still = '-vf select=lt(mod(n\\,60)\\,5),scale=63:31 -fps_mode vfr -c:v libvpx-vp9 -g 50';
  const screen = makeFilm(
    join(folder, 'screen.mkv'),
    `${numbered(10, 20)} -f lavfi -i sine=d=20 -c:a pcm_s16le ${still}`,
  );
  const shownFrom = (first: number, count: number) =>
    Array.from({ length: count }, (_, i) => first + i).map((k) => k - (k % 60) + Math.min(k % 60, 4));
  const [piece] = (await workCopy(screen, shows([11.05, 11.95]))) as ProxyPiece[];
  expect(frameNumbers(piece.path)).toEqual(shownFrom(100, 30));
  const whole = (await workCopy(screen, shows([0, 20]))) as string;
  expect(frameNumbers(whole)).toEqual(shownFrom(0, 200));
});

test('a film that is shown nearly whole is copied whole', async () => {
  const copy = await workCopy(camera, shows([0, 15]));
  expect(await probeMedia(copy as string)).toMatchObject({ nbFrames: 200, hasAudio: false });
});

test.each([
  ['dense keyframes', `${numbered(10, 20)} ${H264} -g 12`, false, 0],
  ['hardly less dense ones', `${numbered(10, 20)} ${H264} -g 13`, false, 1],
  ['what the decoder reads as it is', `-i ${camera} -c copy`, true, 0],
  ['what it cannot read', `-i ${camera} -pix_fmt yuv444p -g 50`, true, 1],
  [
    'what is transparent',
    `-i ${camera} -an -pix_fmt yuva420p -c:v libvpx -auto-alt-ref 0 -g 50 -f webm`,
    true,
    0,
  ],
  ['sound only', `-i ${camera} -vn`, false, 0],
])('%s', async (name, args, sekwencyjnie, copies) => {
  const source = makeFilm(join(folder, `${name}.mp4`), args);
  const copy = await workCopy(source, { ...shows([5, 6]), sekwencyjnie });
  expect(copy ?? []).toHaveLength(copies);
  expect(readdirSync(state.TEMP_DIR)).toHaveLength(copies);
});

test('a copy that shows other frames than its source is thrown away', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const gaps = '-vf select=lt(mod(n\\,20)\\,15) -fps_mode vfr';
  const uneven = makeFilm(join(folder, 'uneven.mp4'), `-i ${camera} ${gaps} -g 50`);
  expect(await workCopy(uneven, shows([0, 20]))).toBeNull();
  expect(readdirSync(state.TEMP_DIR)).toEqual([]);
});

test.each<[string, (film: string) => void]>([
  ['a cancelled copy', () => jobCancel('exportSource')],
  ['a copy of a film that changes meanwhile', (film) => utimesSync(film, 1, 1)],
])('%s leaves nothing', async (_, disturb) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const long = makeFilm(
    join(folder, 'long.mp4'),
    '-f lavfi -i testsrc2=s=1280x720:r=30:d=20 -preset ultrafast',
  );
  const copying = workCopy(long, shows([0, 20]));
  await vi.waitFor(() => expect(readdirSync(state.TEMP_DIR)).toHaveLength(1));
  disturb(long);
  expect(await copying).toBeNull();
  expect(readdirSync(state.TEMP_DIR)).toEqual([]);
});

test('what is no file has no copy', async () => {
  expect(await workCopy(join(folder, 'missing.mp4'), shows([0, 1]))).toBeNull();
  expect(await workCopySize('concat:a|b', shows([0, 1]))).toBe(0);
});
