/*
 * Checks the threshold formula with hand-worked pairs, and the measuring with generated sounds of
 * known loudness, kept in a folder that goes at the end.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { makeFilm } from '../../tests/films/make-film';
import { audioLevels, gateThreshold, thresholdBetween, WHOLE } from './sound-levels';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-levels-'));
afterAll(() => rmSync(folder, { recursive: true }));

const sound = (name: string, source: string) =>
  makeFilm(join(folder, name), `-f lavfi -i ${source} -c:a pcm_s16le`);

// For -60 and -20 the level is -60 + 0.6 * 40 = -36 dB, or 0.0158. For -40 and -30 the floor plus
// 3 wins over the speech minus 8: -37 dB. The last two rows end at the limits 0.002 and 0.5.
test.each([
  [-60, -20, 0.0158],
  [-40, -30, 0.0141],
  [-91, -91, 0.002],
  [-3, 0, 0.5],
])('the gate between pauses of %d dB and speech of %d dB opens at %d', (floor, speech, threshold) => {
  expect(thresholdBetween({ floor, speech })).toBeCloseTo(threshold, 4);
});

// The short one gives fewer than eight levels, and the silent one only -Infinity, which is
// filtered out.
test('what is too short or silent has the usual threshold', async () => {
  const short = sound('short.wav', 'sine=d=0.1');
  const silent = sound('silent.wav', 'anullsrc=d=2');
  for (const file of [short, silent]) expect(await gateThreshold(file, '', WHOLE)).toBe(0.02);
});

// A sine of amplitude 0.1 peaks at -20 dB, one of 0.5 at -6; the stretch of 0.9 seconds ends
// before the step at second 1.
test('the levels are those of the wanted stretch', async () => {
  const file = sound('steps.wav', 'aevalsrc=sin(2000*t)*if(lt(t\\,1)\\,0.1\\,0.5):d=2');
  expect(await audioLevels(file)).toEqual({ maxVolume: -6, meanVolume: expect.closeTo(-11.9, 0) });
  expect(await audioLevels(file, { ss: 0, t: 0.9 })).toEqual({ maxVolume: -20, meanVolume: -23 });
  expect((await audioLevels(sound('silence.wav', 'anullsrc=d=1')))!.maxVolume).toBeLessThan(-60);
  for (const path of [join(folder, 'gone.wav'), 'steps.wav', `file:${file}`])
    expect(await audioLevels(path)).toBeNull();
});
