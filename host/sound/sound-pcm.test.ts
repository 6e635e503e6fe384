/*
 * Checks how odd options are brought into range, and then with a generated film that the samples
 * start at the wanted second.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { makeFilm, PICTURE } from '../../tests/films/make-film';
import { audioPcm, pcmStretch } from './sound-pcm';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-pcm-'));
afterAll(() => rmSync(folder, { recursive: true }));

// A length of 0 counts as not given and becomes 60, while 0.01 is raised to the least length, 0.1.
test.each([
  [undefined, { ss: 0, t: 60, rate: 8000 }],
  [
    { ss: -1, t: 0, rate: 500 },
    { ss: 0, t: 60, rate: 1000 },
  ],
  [
    { ss: 2, t: 2000, rate: 96_000 },
    { ss: 2, t: 900, rate: 48_000 },
  ],
  [
    { t: 0.01, rate: 11_025.4 },
    { ss: 0, t: 0.1, rate: 11_025 },
  ],
])('the stretch for %o', (o, stretch) => {
  expect(pcmStretch(o)).toEqual(stretch);
});

// The tone starts at second 1.5 and the stretch at second 1, so the first loud sample must come
// 0.5 seconds in, to within half a millisecond.
test('samples count from the wanted second', async () => {
  const beep = '-f lavfi -i aevalsrc=0.5*gt(t\\,1.5):s=48000:d=3';
  const film = makeFilm(join(folder, 'a.mkv'), `${PICTURE} ${beep} -c:a pcm_s16le`);
  const samples = new Float32Array((await audioPcm(film, { ss: 1, t: 1, rate: 16_000 }))!.buffer);
  expect(samples.length / 16_000).toBeCloseTo(1, 2);
  expect(samples.findIndex((sample) => sample > 0.25) / 16_000).toBeCloseTo(0.5, 3);
});

test('without samples there is nothing', async () => {
  for (const path of [makeFilm(join(folder, 'silent.mp4'), PICTURE), join(folder, 'gone.mp4'), 'a.mp4'])
    expect(await audioPcm(path)).toBeNull();
});
