/*
 * Makes real copies of small films with ffmpeg and compares what they show with their sources,
 * then tries the check of a copy on invented metadata. The films carry numbered frames, so a copy
 * that is shifted by a single frame is found out.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import type { MediaInfo } from '../../common/bridge';
import { frameNumbers, makeFilm, numbered, SOUND, turnRight } from '../../tests/films/make-film';
import { buildProxyArgs, proxyZgodna } from './copy-args';
import { planKopiiRoboczej } from './copy-plan';
import { runFfmpeg } from '../ffmpeg/ffmpeg';
import { probeMedia, readProbe } from '../sources/probe';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-copy-'));
afterAll(() => rmSync(folder, { recursive: true }));

/**
 * Each copy overwrites the one before, so it must be examined before the next is made.
 */
async function copyOf(src: string, piece?: { ss: number; t: number }): Promise<string> {
  const info = (await probeMedia(src))!;
  const out = join(folder, 'copy.mp4');
  await runFfmpeg(buildProxyArgs({ src, out, bitrate: 8_000_000, info, ...piece }));
  return out;
}

/**
 * With up to 50 frames between keyframes, a piece may well begin between two of them, where a
 * careless jump would show wrong frames.
 */
const camera = makeFilm(
  join(folder, 'camera.mp4'),
  `${numbered('30000/1001', 6)} ${SOUND} -pix_fmt yuv420p -g 50`,
);

test.each([0, 2.5, 4.7])('the copy of a piece around second %d shows the same frames', async (a) => {
  const { duration, fpsRat } = (await probeMedia(camera))!;
  // The plan turns the wished seconds into whole frames: `k` is the first one and `n` their
  // number, so frames `k` to `k + n - 1` are expected.
  const [piece] = planKopiiRoboczej([{ a, b: a + 0.1 }], duration, fpsRat)!;
  const expected = Array.from({ length: piece.n }, (_, i) => piece.k + i);
  expect(frameNumbers(await copyOf(camera, piece))).toEqual(expected);
});

test('the copy of an upright film is stored as it is seen', async () => {
  const phone = turnRight(makeFilm(join(folder, 'phone.mp4'), `-i ${camera} -c copy`));
  const copy = await probeMedia(await copyOf(phone));
  expect(copy).toMatchObject({ width: 32, height: 64, rotation: 0, hasAudio: false });
  // The sizes must be compared as shown: the source is turned only when played, its copy is stored
  // upright.
  expect(proxyZgodna(await probeMedia(phone), copy)).toEqual({ ok: true });
});

const source: MediaInfo = {
  ...readProbe({}),
  width: 1920,
  height: 1080,
  duration: 20,
  fps: 29.97,
  fpsRat: '30000/1001',
  nbFrames: 600,
};

// The cases lie on both sides of each tolerance: 20.09 s is 0.09 s off and passes, 20.15 s is not
// within 0.1 s; 601 frames pass, 602 don't. 60000/2002 is the same rate as 30000/1001, and a count
// of 0 is not compared.
test.each<[Partial<MediaInfo>, string | undefined]>([
  [{ height: 1088 }, 'inne wymiary: 1920x1088 wobec 1920x1080'],
  [{ duration: 20.15 }, 'inna długość: 20.150 s wobec 20.000 s'],
  [{ duration: 20.09 }, undefined],
  [{ fps: 30, fpsRat: '30/1' }, 'inne fps: 30/1 wobec 30000/1001'],
  [{ fpsRat: '60000/2002' }, undefined],
  [{ fps: 30, fpsRat: '' }, 'inne fps: 30 wobec 29.97'],
  [{ nbFrames: 602 }, 'inna liczba klatek: 602 wobec 600'],
  [{ nbFrames: 601 }, undefined],
  [{ nbFrames: 0 }, undefined],
])('a copy with %j', (differences, powod) => {
  // `toEqual` ignores properties that are undefined, so a good verdict needs no `powod` to match.
  expect(proxyZgodna(source, { ...source, ...differences })).toEqual({ ok: !powod, powod });
});

test('what cannot be read is no copy', () => {
  expect(proxyZgodna(source, null)).toEqual({ ok: false, powod: 'brak metadanych' });
  expect(proxyZgodna(null, source).ok).toBe(false);
});
