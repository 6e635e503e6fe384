import { execFileSync } from 'node:child_process';
import { mkdtempSync, readdirSync, rmSync, utimesSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import type { StabiliseOptions } from '../../common/bridge';
import { toolPath } from '../../desktop/find-program';
import type { LocalServer } from '../../desktop/types';
import { makeFilm } from '../../tests/films/make-film';
import { jobCancel } from '../ffmpeg/long-job';
import { probeMedia } from '../sources/probe';
import { stabilise } from './stabilise';
import { state } from '../state';

const lacking = vi.hoisted(() => new Set<string>());
vi.mock('../ffmpeg/filters', async (original) => {
  const real = await original<typeof import('../ffmpeg/filters')>();
  const filtryBinarki = async () =>
    new Set([...(await real.filtryBinarki())!].filter((name) => !lacking.has(name)));
  return { ...real, filtryBinarki };
});

const folder = mkdtempSync(join(tmpdir(), 'tavelo-stab-'));
state.TEMP_DIR = mkdtempSync(join(folder, "it's: a\\b,[c];"));
const push = vi.fn<LocalServer['push']>();
state.server = { push } as Partial<LocalServer> as LocalServer;
beforeEach(() => {
  push.mockClear();
  lacking.clear();
});
afterAll(() => rmSync(folder, { recursive: true }));

const SIZE = { width: 240, height: 136 };

/** A still picture, filmed by a camera whose place in pixels is `path`. */
const filmed = (name: string, path: string): string =>
  makeFilm(
    join(folder, name),
    `-f lavfi -i mandelbrot=s=320x190:r=30:start_scale=0.05:start_x=-0.75:start_y=0.1,trim=end_frame=1,loop=-1:1,setpts=N/30/TB,crop=${SIZE.width}:${SIZE.height}:${path} -f lavfi -i sine -t 1.5 -c:v ffv1`,
  );
const shaken = filmed('shaken.mkv', '40+7*sin(n*1.9):27+6*cos(n*2.3)');

const request = (o: Partial<StabiliseOptions>): Promise<string> =>
  stabilise({ filePath: shaken, start: 0.5, duration: 1, strength: '', hasAudio: true, smooth: 0, ...o });

/** How much each picture differs from the one before, on average for a pixel. */
function changes(film: string): number[] {
  const args = ['-v', 'error', '-i', film, ...'-f rawvideo -pix_fmt gray -'.split(' ')];
  const light = execFileSync(toolPath('ffmpeg')!, args, { maxBuffer: 1e9 });
  const pixels = SIZE.width * SIZE.height;
  return Array.from({ length: light.length / pixels - 1 }, (_, frame) => {
    let sum = 0;
    for (let i = frame * pixels; i < (frame + 1) * pixels; i++) sum += Math.abs(light[i] - light[i + pixels]);
    return sum / pixels;
  });
}
const average = (numbers: number[]): number => numbers.reduce((a, b) => a + b, 0) / numbers.length;

const percents = () => push.mock.calls.map(([, news]) => (news as { pct: number }).pct);
const ascending = (numbers: number[]) => numbers.toSorted((a, b) => a - b);

const unrest = average(changes(shaken));
const whole = { ...SIZE, nbFrames: 30, duration: 1, hasAudio: true, codec: 'h264' };

test('a shaken film becomes steady', async () => {
  const steady = await request({ strength: 'light' });
  expect(average(changes(steady))).toBeLessThan(0.3 * unrest);
  expect(await probeMedia(steady)).toMatchObject(whole);
  expect(percents()).toEqual(ascending(percents()));
  expect(readdirSync(state.TEMP_DIR)).toEqual([basename(steady)]);
});

test('an ffmpeg without the better filter calms it', async () => {
  lacking.add('vidstabdetect');
  const calmer = await request({ strength: 'std' });
  expect(average(changes(calmer))).toBeLessThan(0.75 * unrest);
  expect(await probeMedia(calmer)).toMatchObject(whole);
});

test('smooth slow motion has new pictures between the old ones', async () => {
  const filePath = filmed('pan.mkv', '2*n:30');
  const smooth = await request({ filePath, start: 0.2, smooth: 60 });
  expect(await probeMedia(smooth)).toMatchObject({ ...SIZE, fps: 60, nbFrames: 60, hasAudio: true });
  const [before, after] = [changes(filePath).slice(0, 36), changes(smooth).slice(0, -1)];
  // A picture shown twice would be no change, and then a whole one. Only the last has none that follows.
  expect(Math.min(...after)).toBeGreaterThan(0.25 * average(before));
  expect(Math.max(...after)).toBeLessThan(0.9 * average(before));
});

test('a steady film in slow motion is made of the steady film', async () => {
  const steady = await request({ strength: 'strong' });
  push.mockClear();
  const both = await request({ strength: 'strong', smooth: 60 });
  expect(percents()[0]).toBeGreaterThanOrEqual(30);
  expect(percents()).toEqual(ascending(percents()));
  expect(average(changes(both))).toBeLessThan(average(changes(steady)));
  expect(await request({ strength: 'strong' })).toBe(steady);
});

test.each([
  ['is cancelled', () => jobCancel('clip'), /^cancelled$/],
  ['loses its source', () => utimesSync(shaken, 1, 1), /Plik źródłowy/],
])('a job that %s leaves nothing behind', async (_, interrupt, reason) => {
  const before = readdirSync(state.TEMP_DIR);
  const job = request({ start: 0, duration: 1.5, smooth: 120 });
  const outcome = expect(job).rejects.toThrow(reason);
  const isDrawing = () => readdirSync(state.TEMP_DIR).some((name) => name.startsWith('zx_mi_'));
  await vi.waitFor(() => expect(isDrawing()).toBe(true));
  interrupt();
  await outcome;
  expect(readdirSync(state.TEMP_DIR)).toEqual(before);
});

test('the editor is told why there is no smooth slow motion', async () => {
  await expect(request({ duration: 60.6, smooth: 60 })).rejects.toThrow('60 s');
  lacking.add('tpad');
  await expect(request({ duration: 60.4, smooth: 60 })).rejects.toThrow(/: tpad$/);
  await expect(request({ filePath: 'http://127.0.0.1/film.mp4' })).rejects.toThrow();
});
