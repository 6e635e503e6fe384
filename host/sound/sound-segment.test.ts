/*
 * Makes stretches and whole sounds from generated films and listens to what comes out: where
 * knocks fall, how loud each side is, and what noise removal leaves. Everything prepared goes to
 * one temporary folder, so a count of its files tells whether something was made again or left
 * behind. Several tests share the film `late`, and one of them changes its time on the way, after
 * which earlier stretches no longer count.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync, utimesSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import type { AudioSegmentOptions, DenoiseMode } from '../../common/bridge';
import type { LocalServer } from '../../desktop/types';
import { makeFilm, PICTURE } from '../../tests/films/make-film';
import { audioCache } from './audio-cache';
import { DENOISE_FILTERS } from './denoise-filters';
import { jobCancel } from '../ffmpeg/long-job';
import { measureLevels, WHOLE } from './sound-levels';
import { audioPrepare, audioSegment } from './sound-segment';
import { state } from '../state';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-segment-'));
state.dataFolder = folder;
state.TEMP_DIR = mkdtempSync(join(folder, 'temp-'));
afterAll(() => rmSync(folder, { recursive: true }));

const RATE = 48_000;
const prepared = () => readdirSync(state.TEMP_DIR).length;

/**
 * The samples follow the four letters `data` and four bytes of length, hence 8. `slice` copies
 * them, so that the new buffer starts with the first sample; left and right take turns.
 */
function stereoSamples(wav: string): Int16Array {
  const bytes = new Uint8Array(readFileSync(wav));
  const start = Buffer.from(bytes.buffer).indexOf('data') + 8;
  return new Int16Array(bytes.slice(start).buffer);
}

/** Seconds at which the knocks in a file begin. */
function knocks(wav: string): number[] {
  const left = stereoSamples(wav).filter((_, i) => i % 2 === 0);
  const loud = Array.from(left.keys()).filter((i) => Math.abs(left[i]) > 5000);
  // A loud sample opens a new knock when the last loud one is more than 4800 samples, 0.1 seconds,
  // back. The first is measured from -RATE, so it counts even at sample 0.
  return loud.filter((i, n) => i - (loud[n - 1] ?? -RATE) > RATE / 10).map((i) => i / RATE);
}

// Knocks at seconds 1, 2 and so on; the sound begins half a second late and lacks a piece.
const knock = '-f lavfi -i aevalsrc=0.8*lt(mod(t+0.5\\,1)\\,0.002):s=44100:d=5.5';
/**
 * The offset moves the source's knocks at 0.5, 1.5 and so on to whole seconds. The piece from 3.2
 * to 3.9 holds no knock, but if the gap were closed, knocks 4 and 5 would come 0.7 seconds early.
 */
const late = makeFilm(
  join(folder, 'late.mkv'),
  `${PICTURE} -itsoffset 0.5 ${knock} -af aselect=not(between(t\\,3.2\\,3.9)) -c:a pcm_s16le`,
);

// The stretch starts at 1.25, so the knock of second 2 is heard at 0.75. One denoiser delays by
// 1200 samples, 25 ms, and the two of `strong` by 50 ms; left in, either would break the limit of
// 1.5 ms.
test.each([undefined, 'std', 'strong', 'gate'] as const)(
  'every knock is heard in its place, noise removal: %s',
  async (denoise) => {
    vi.spyOn(console, 'log').mockImplementation(() => {});
    const whole = knocks(await audioPrepare({ filePath: late, denoise }));
    const stretch = await audioSegment({ filePath: late, ss: 1.25, t: 4, denoise });
    for (const [heard, expected] of [
      [whole, [1, 2, 3, 4, 5]],
      [knocks(stretch.path), [0.75, 1.75, 2.75, 3.75]],
    ] as const) {
      expect(heard).toHaveLength(expected.length);
      // The container counts in milliseconds.
      for (const [i, at] of expected.entries()) expect(Math.abs(heard[i] - at)).toBeLessThan(0.0015);
    }
  },
);

test('a stretch is made once for each state of its file', async () => {
  const o: AudioSegmentOptions = { filePath: late, ss: 1, t: 2, denoise: true };
  const before = prepared();
  // `true` and `std` mean the same mode, so both must get one file.
  const [first, same] = await Promise.all([audioSegment(o), audioSegment({ ...o, denoise: 'std' })]);
  expect(first).toEqual({ path: expect.stringMatching(/\.wav$/), ss: 1, t: 2 });
  expect([same, await audioSegment(o)]).toEqual([first, first]);
  expect(prepared()).toBe(before + 1);
  utimesSync(late, 1, 1);
  expect((await audioSegment(o)).path).not.toBe(first.path);
});

// Both ask for the same stretch and differ in `forExport` alone, which is part of the key for
// shared runs.
test('cancelling an export ends the stretches that it waits for, and no others', async () => {
  const own = audioSegment({ filePath: late, ss: 0, t: 4 });
  const exported = audioSegment({ filePath: late, ss: 0, t: 4, forExport: true });
  jobCancel('exportSource');
  await expect(exported).rejects.toThrow(/^cancelled$/);
  expect(await own).toMatchObject({ t: 4 });
});

test('only noise removal tells how far it is', async () => {
  const push = vi.fn<LocalServer['push']>();
  state.server = { push } as Partial<LocalServer> as LocalServer;
  await audioSegment({ filePath: late, ss: 2, t: 2 });
  expect(push).not.toHaveBeenCalled();
  // This stretch wasn't asked for in this mode before, so there is work to report.
  await audioSegment({ filePath: late, ss: 2, t: 2, denoise: 'voice' });
  expect(push).toHaveBeenLastCalledWith('jobProgress', { job: 'sound', file: 'late.mkv', pct: 99 });
  state.server = null;
});

test('odd wishes give a plain sound, and a missing file an error that names it', async () => {
  // Every plain object inherits `constructor`, but it isn't a key of the filter table's own, so it
  // means no mode.
  const odd = { filePath: late, ss: -3, t: 0, denoise: 'constructor' } as unknown as AudioSegmentOptions;
  const { path, ...stretch } = await audioSegment(odd);
  expect(stretch).toEqual({ ss: 0, t: 0.05 });
  expect(await audioCache.get(late, 'seg1|0.000|0.050|raw')).toBe(path);
  // The picture may go on after the sound.
  expect(stereoSamples((await audioSegment({ filePath: late, ss: 60, t: 1 })).path).length).toBeGreaterThan(
    0,
  );

  const before = prepared();
  for (const filePath of ['/gone.wav', '', folder, `file:${late}`])
    await expect(audioSegment({ filePath, ss: 0, t: 1 })).rejects.toThrow(`brak pliku: ${filePath}`);
  const silent = makeFilm(join(folder, 'silent.mp4'), PICTURE);
  await expect(audioPrepare({ filePath: silent })).rejects.toThrow('ffmpeg');
  expect(prepared()).toBe(before);
});

// The centre and back channels are added to the sides at 0.707: 0.5 + 0.354 = 0.854 for 5.1. The
// single back channel of 4.1 gives 0.25 to each side, 0.354 + 0.25 = 0.604, and the 0.9 of its
// low-frequency channel is left out.
test.each([
  ['mono', '0.5*sin(2000*t)', [0.5, 0.5]],
  ['stereo', '0.5*sin(2000*t)|0.1*sin(2000*t)', [0.5, 0.1]],
  ['5.1', '0.5*sin(2000*t)|0|0.5*sin(2000*t)|0|0|0', [0.854, 0.354]],
  ['quad', '0|0|0.5*sin(2000*t)|0.2*sin(2000*t)', [0.354, 0.141]],
  ['4.1', '0|0|0.5*sin(2000*t)|0.9*sin(2000*t)|0.5*sin(2000*t)', [0.604, 0.604]],
])('%s sound is as loud as in a player', async (layout, sides, peaks) => {
  const source = `-f lavfi -i aevalsrc=${sides}:c=${layout}:d=0.5`;
  const filePath = makeFilm(join(folder, `${layout}.wav`), source);
  for (const denoise of [false, true]) {
    const sound = stereoSamples(await audioPrepare({ filePath, denoise }));
    for (const [side, peak] of peaks.entries())
      expect(sound.filter((_, i) => i % 2 === side).reduce((a, b) => Math.max(a, b)) / 32_768).toBeCloseTo(
        peak,
        2,
      );
  }
});

/** Syllables of a voice, with a pause of 0.8 seconds after every second word. */
const VOICE =
  '0.3*(sin(820*t)+0.6*sin(1640*t+2*sin(5*t))+0.4*sin(3280*t+4*sin(5*t))+0.2*sin(9840*t))*(0.55+0.45*sin(25*t))*lt(mod(t\\,2)\\,1.2)';
const NOISES = {
  hiss: 'anoisesrc=c=white:a=0.02:r=48000:d=12:seed=1',
  fan: 'anoisesrc=c=brown:a=0.04:r=48000:d=12:seed=1',
};

// The voice sounds for 1.2 of every 2 seconds, so the level a tenth of the way up lies in the
// pauses and the one at nine tenths in the words: the floor follows the noise, and the speech the
// voice.
test.each(Object.entries(NOISES))(
  'every mode takes the %s away and leaves the voice',
  async (name, noise) => {
    const filePath = makeFilm(
      join(folder, `${name}.wav`),
      `-f lavfi -i aevalsrc=${VOICE}:s=48000:d=12 -f lavfi -i ${noise} -filter_complex amix=normalize=0`,
    );
    const stretch = { ss: 1, t: 10 };
    const before = (await measureLevels(filePath, '', stretch))!;
    const check = async (denoise: DenoiseMode) => {
      const { path } = await audioSegment({ filePath, ...stretch, denoise });
      const after = (await measureLevels(path, '', WHOLE))!;
      expect(before.floor - after.floor, denoise).toBeGreaterThan(9);
      // What the wind modes cut off belongs to the voice too.
      expect(before.speech - after.speech, denoise).toBeLessThan(/wind|only/.test(denoise) ? 5 : 1);
    };
    await Promise.all((Object.keys(DENOISE_FILTERS) as DenoiseMode[]).map(check));
  },
);
