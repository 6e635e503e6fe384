/*
 * Checks the stretch of a file that is fetched for a clip, and when its file without noise can
 * serve instead.
 */
import { expect, test } from 'vitest';
import { S } from '../../model/s';
import { _zakres, _zakresKlipu, denoiseCovers, DN_ZAPAS } from './segments';

test.each([
  { from: 12.4, duration: 5, speed: 1, ss: 9, t: 12 },
  { from: 1, duration: 2, speed: 1, ss: 0, t: 6 },
  { from: 10, duration: 3, speed: 2, ss: 7, t: 12 },
])('the segment around what a clip plays from $from', ({ from, duration, speed, ss, t }) => {
  const clip = { ...S.makeClip(null, 0, duration), in: from, speed };
  // From 12.4 to 17.4 with 3 seconds around is 9.4 to 20.4, in whole seconds 9 to 21. Near the
  // file's beginning the start stops at 0.
  expect(_zakres(..._zakresKlipu(clip), DN_ZAPAS)).toEqual({ ss, t });
});

test('a file without noise covers a stretch up to rounding', () => {
  const clip = S.makeClip(null, 0, 5);
  expect(denoiseCovers(clip, 0, 1)).toBe(false);
  Object.assign(clip.audio, { denoisePath: '/clean.wav', denoiseOff: 9, denoiseLen: 12 });
  // The file holds 9 to 21, and 0.01 seconds are forgiven at both ends.
  expect(denoiseCovers(clip, 8.995, 21.005)).toBe(true);
  expect(denoiseCovers(clip, 8.98, 10)).toBe(false);
  expect(denoiseCovers(clip, 9, 21.02)).toBe(false);
  Object.assign(clip.audio, { denoiseOff: undefined, denoiseLen: undefined });
  expect(denoiseCovers(clip, 0, 5000)).toBe(true);
});
