import { execFileSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { toolPath } from '../../desktop/find-program';
import { refreshParams } from '../../common/refresh-params';
import { makeFilm } from '../../tests/films/make-film';
import { convert } from './convert';
import { indexFile } from './indexed-file';
import { probeMedia } from './probe';
import { refresh } from '../clip-films/refresh';
import { reverse } from '../clip-films/reverse';
import { scenes } from '../clip-films/scenes';
import { audioLevels } from '../sound/sound-levels';
import { audioPcm } from '../sound/sound-pcm';
import { soundSamples } from '../sound/sound-peaks';
import { audioPrepare, audioSegment } from '../sound/sound-segment';
import { stabilise } from '../clip-films/stabilise';
import { state } from '../state';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-tracks-'));
state.dataFolder = folder;
state.TEMP_DIR = mkdtempSync(join(folder, 'temp-'));
afterAll(() => rmSync(folder, { recursive: true }));

const RATE = 8000;
const tone = (hertz: number) => `-f lavfi -i aevalsrc=${hertz / 4000}*sin(${hertz}*2*PI*t):s=48000:d=2`;
/** ffmpeg likes the third track best. */
const TRACKS = `-f lavfi -i testsrc2=s=64x32:r=10:d=2 ${tone(400)} ${tone(800)} ${tone(1600)} -map 0 -map 1 -map 2 -map 3 -filter:a:2 pan=5.1|FL=c0|FR=c0|FC=c0 -disposition:a:0 0 -disposition:a:1 default -disposition:a:2 default -pix_fmt yuv420p`;

function toneOf(samples: ArrayLike<number>, middle = 0): number {
  const above = Array.from(samples).map((sample) => sample > middle);
  const waves = above.filter((isAbove, i) => isAbove && !above[i - 1]).length;
  return waves / (above.length / RATE);
}

function toneIn(path: string): number {
  const samples = `-ac 1 -ar ${RATE} -f u8 -`.split(' ');
  return toneOf(execFileSync(toolPath('ffmpeg')!, ['-v', 'error', '-i', path, ...samples]), 128);
}

const clip = { start: 0.5, duration: 1, hasAudio: true };

/** Everything that reads the sound of a source, and the tone that it hears. */
const JOBS: Record<string, (filePath: string) => Promise<number>> = {
  waves: async (path) => toneOf(readFileSync(await soundSamples(path)), 128),
  synchronising: async (path) => {
    const bytes = (await audioPcm(path, { ss: 0.5, t: 1, rate: RATE }))!;
    return toneOf(new Float32Array(Uint8Array.from(bytes).buffer));
  },
  loudness: async (path) => 4000 * Math.SQRT2 * 10 ** ((await audioLevels(path))!.meanVolume! / 20),
  'the mix': async (filePath) => toneIn((await audioSegment({ filePath, ss: 0.5, t: 1 })).path),
  'noise removal': async (filePath) => toneIn(await audioPrepare({ filePath, denoise: 'gate' })),
  conversion: async (path) => toneIn(await convert(path)),
  refreshing: async (src) =>
    toneIn((await refresh({ src, params: refreshParams({}), projectPath: null, sample: false })).out),
  'running backwards': async (filePath) => toneIn(await reverse({ filePath, ...clip, video: true })),
  'a sound backwards': async (filePath) => toneIn(await reverse({ filePath, ...clip, video: false })),
  'a steady picture': async (filePath) =>
    toneIn(await stabilise({ filePath, ...clip, strength: 'light', smooth: 0 })),
  'slow motion': async (filePath) => toneIn(await stabilise({ filePath, ...clip, strength: '', smooth: 24 })),
};

const FILMS = [
  { film: makeFilm(join(folder, 'film.mkv'), TRACKS), expected: 400 },
  { film: makeFilm(join(folder, 'film.mp4'), TRACKS), expected: 800 },
];

test.each(Object.entries(JOBS))('%s: hears the track that the preview plays', async (_, hear) => {
  for (const { film, expected } of FILMS) expect(Math.round((await hear(film)) / 100) * 100).toBe(expected);
});

test('no job opens the films that a list names, which may be anybody’s', async () => {
  const filePath = join(folder, 'list.mp4');
  writeFileSync(filePath, 'ffconcat version 1.0\nfile film.mkv\n');
  const jobs = {
    ...JOBS,
    index: indexFile,
    scenes: () => scenes({ filePath, start: 0, duration: 1, czulosc: 'std', minScena: 0 }),
  };
  for (const [name, job] of Object.entries(jobs)) await expect(job(filePath), name).rejects.toThrow();
});

test('a sound that its file switches off, which browsers obey, is on in the copy', async () => {
  const film = makeFilm(join(folder, 'off.mp4'), `-f lavfi -i testsrc2=s=64x32:d=2 ${tone(400)}`);
  const bytes = readFileSync(film);
  bytes[bytes.lastIndexOf('tkhd') + 7] &= ~1;
  writeFileSync(film, bytes);
  expect(await probeMedia(film)).toMatchObject({ hasAudio: true, soundOff: true });
  const copy = await convert(film);
  expect(await probeMedia(copy)).toMatchObject({ hasAudio: true, soundOff: false });
  expect(toneIn(copy)).toBeCloseTo(400, -2);
});
