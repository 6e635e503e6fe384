/*
 * Makes small films whose pictures carry their own number, runs them backwards with the real
 * ffmpeg, and decodes the results to see which picture and which sound come when. The helpers turn
 * a film into plain figures: picture numbers, seconds of sound, a peak level. One scratch folder
 * holds the sources and also serves as the program's temp folder, so both must be set up before
 * the first test. The test of large films calls `reverseFilm` itself, because only there can the
 * limit for held pictures be lowered.
 */
import { execFileSync } from 'node:child_process';
import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { toolPath } from '../../desktop/find-program';
import type { LocalServer } from '../../desktop/types';
import { makeFilm } from '../../tests/films/make-film';
import { DIGITS, NUMBERED, numberedFilm } from '../../tests/films/numbered-film';
import { probeMedia } from '../sources/probe';
import { reverse } from './reverse';
import { reverseFilm } from './reverse-film';
import { state } from '../state';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-reverse-'));
// `reverse` reads this when it is called, so setting it after the imports is early enough.
state.TEMP_DIR = folder;
const push = vi.fn<LocalServer['push']>();
state.server = { push } as Partial<LocalServer> as LocalServer;
afterAll(() => rmSync(folder, { recursive: true }));

/** A tone in the first second, then silence. */
const TONE_FIRST = '-f lavfi -i sine=d=1';

/**
 * The arguments are split at single spaces, so none of them may contain one; the film's path is
 * passed apart and may. The final "-" sends the output to stdout, which outgrows Node's usual
 * buffer.
 */
const decode = (film: string, args: string): Buffer =>
  execFileSync(toolPath('ffmpeg')!, ['-v', 'error', '-i', film, ...args.split(' '), '-'], {
    maxBuffer: 1e9,
  });

/** The number that each picture shows. */
function numbers(film: string): number[] {
  // Averaging by area leaves one grey byte for each digit, so a picture becomes DIGITS bytes.
  const digits = decode(film, `-vf scale=${DIGITS}:1:flags=area,format=gray -f rawvideo`);
  // The leftmost digit counts 1, the next 2, then 4: light in the first and third gives 5. The
  // threshold in the middle of the range forgives what compression does to black and white.
  return Array.from({ length: digits.length / DIGITS }, (_, i) =>
    digits
      .subarray(i * DIGITS, (i + 1) * DIGITS)
      .reduce((sum, light, digit) => sum + (light > 128 ? 2 ** digit : 0), 0),
  );
}

/**
 * countdown(74, 60) runs from 74 down to 15.
 */
const countdown = (from: number, length: number) => Array.from({ length }, (_, i) => from - i);

/** Seconds at which the sound begins and ends. */
function heard(film: string): number[] {
  const samples = decode(film, '-ac 1 -ar 8000 -f u8');
  // Silence is 128 in unsigned bytes; a few steps around it are noise of the coding.
  const isLoud = (v: number) => Math.abs(v - 128) > 5;
  return [samples.findIndex(isLoud), samples.findLastIndex(isLoud)].map((i) => i / 8000);
}

/** Of full scale. */
function loudest(film: string): number {
  // A Buffer may begin anywhere in a larger block of memory; the copy has a block of its own,
  // which starts at 0 as the floats need.
  const samples = new Float32Array(new Uint8Array(decode(film, '-f f32le')).buffer);
  return samples.reduce((most, v) => Math.max(most, v), 0);
}

// At 30 pictures a second the stretch covers pictures 15 to 74, so 74 comes first.
test('a stretch runs backwards picture by picture', async () => {
  const src = makeFilm(join(folder, 'numbers.mp4'), `${NUMBERED} -pix_fmt yuv420p -bf 2`);
  const out = await reverse({ filePath: src, start: 0.5, duration: 2, video: true, hasAudio: false });
  expect(numbers(out)).toEqual(countdown(74, 60));
  expect(await probeMedia(out)).toMatchObject({ codec: 'h264', fps: 30, hasAudio: false });
  expect(push).toHaveBeenLastCalledWith('jobProgress', { job: 'clip', file: 'numbers.mp4', pct: 99 });
});

test('every moment of a film with uneven times and little sound is as far from the end as it was from the start', async () => {
  // Half a second for each picture from the second second on, as in the recording of a still screen.
  const uneven = `${NUMBERED},select=lt(t\\,1)+not(mod(n\\,15))`;
  const src = makeFilm(join(folder, "it's 1.mp4"), `${uneven} ${TONE_FIRST} -fps_mode vfr -pix_fmt yuv420p`);
  const out = await reverse({ filePath: src, start: 0, duration: 3, video: true, hasAudio: true });
  // Picture 44 still shows 30, the last one kept before it; below 30 nothing was left out.
  expect(numbers(out)).toEqual(countdown(89, 90).map((n) => (n < 30 ? n : n - (n % 15))));
  // The tone fills the first of three seconds, so backwards it starts at 2.
  expect(heard(out)[0]).toBeCloseTo(2, 1);
});

test.each(['30', '30000/1001'])(
  'a film of %s pictures a second that is too large to be held runs backwards all the same',
  async (fps) => {
    // Sound from second 2 to 4 lies at 1 to 3 in the stretch, and at 0 to 2 once it is turned
    // round.
    const sound = '-f lavfi -i aevalsrc=gt(t\\,2)*sin(2000*t):d=4';
    const src = makeFilm(join(folder, 'large.mp4'), `${numberedFilm(fps, 4)} ${sound} -pix_fmt yuv420p`);
    const film = { filePath: src, start: 1, duration: 3, hasAudio: true, tracks: [], toneMap: '' };
    const out = join(folder, 'large back.mp4');
    const tell = vi.fn<(done: number) => void>();
    const info = await probeMedia(src);
    // With a limit of 0 even this small film goes by way of the copy.
    await reverseFilm({ ...film, info, out }, { signal: new AbortController().signal, tell }, 0);
    expect(numbers(out)).toEqual(countdown(119, 90));
    expect(heard(out)).toEqual([expect.closeTo(0, 1), expect.closeTo(2, 1)]);
    // Progress must not fall back when the second ffmpeg run takes over from the first.
    expect(tell.mock.calls.flat()).toEqual(tell.mock.calls.flat().sort((a, b) => a - b));
    expect(readdirSync(folder).filter((name) => /mov|ffconcat/.test(name))).toEqual([]);
  },
);

test('two minutes are the limit for pictures, not for sounds', async () => {
  const src = makeFilm(join(folder, 'song.m4a'), '-f lavfi -i sine=d=1,apad=whole_dur=130');
  const stretch = { filePath: src, start: 0, duration: 130, hasAudio: true };
  await expect(reverse({ ...stretch, video: true })).rejects.toThrow('2 minut');
  const out = await reverse({ ...stretch, video: false });
  expect(out).toMatch(/zx_rev_[\da-f]{12}\.wav$/);
  expect(await probeMedia(out)).toMatchObject({ duration: 130, codec: 'pcm_s16le' });
  const [begin, end] = heard(out);
  expect([begin, end]).toEqual([expect.closeTo(129, 1), expect.closeTo(130, 1)]);
  // Players give both sides of a mono sound its full level.
  expect(loudest(out)).toBeCloseTo(loudest(src), 2);
});

test('the editor is told in its words that a file is gone', async () => {
  const gone = { filePath: join(folder, 'gone.wav'), start: 0, duration: 1, video: false, hasAudio: true };
  await expect(reverse(gone)).rejects.toThrow('ENOENT');
});
