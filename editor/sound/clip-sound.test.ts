import { expect, test } from 'vitest';
import { S } from '../model/s';
import { fadeMul, gainFor } from './clip-sound';

test('what a clip plays of its sound', () => {
  const clip = S.makeClip(null, 5, 10);
  const track = S.makeTrack('audio', '');
  clip.volume = 1.3;
  Object.assign(clip.audio, { gain: 0.5, fadeIn: 2, fadeOut: 4 });
  expect(gainFor(clip, track)).toBe(0.65);
  expect(gainFor(clip, { ...track, muted: true })).toBe(0);
  expect(gainFor({ ...clip, detached: true })).toBe(0);
  expect([-1, 1, 4, 8, 9, 11].map((time) => fadeMul(clip, time))).toEqual([0, 0.5, 1, 0.5, 0.25, 0]);
});
