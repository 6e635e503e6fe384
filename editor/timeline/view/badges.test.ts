/*
 * Builds clips in the model, changes their fields directly and compares the texts that badges()
 * returns, without drawing a block. Order and wording are both checked, so moving an entry in the
 * list or changing a text breaks a test.
 */
import { expect, test } from 'vitest';
import { S } from '../../model/s';
import { badges } from './badges';

test('the badges stand in their order, and an untouched clip has none', () => {
  const clip = S.makeClip(null, 0, 5);
  expect(badges(clip)).toEqual([]);
  // 1.1 * 1.1 is slightly more than 1.21 in floating point, so the expected 1.21x also checks the
  // rounding to two decimals.
  Object.assign(clip, {
    groupId: 'g',
    speed: 1.1 * 1.1,
    reversed: true,
    stabilized: true,
    stab: { path: '', srcIn: 0, srcDur: 5, smooth: 60 },
    detached: true,
    audioOnly: true,
    bgRemove: true,
    kf: { x: [{ t: 0, v: 0 }] },
  });
  Object.assign(clip.audio, { denoise: true, denoiseMode: 'wind', normalized: true, gain: 1.5, fadeOut: 1 });
  clip.audio.filters.hum = 50;
  clip.videoFade.in = 1;
  clip.effects.preset = 'warm';
  clip.fx.type = 'shake';
  clip.overlayFx.type = 'snow';
  clip.chroma.enabled = true;
  clip.mask.type = 'circle';
  expect(badges(clip).join(' | ')).toBe(
    '🔗 | 1.21x | ⏪reverse | 🎯stab | 🐢smooth | 🔇wind | 🔊norm +3.5 | 🎛filters | no audio | 🎬→🎵 | ' +
      '⟋fade | ⟋vid | ✨ | 🌀fx | ❄ | ◆anim | 🟢key | 🧍 | ◐mask',
  );
});

test('what a badge says about the sound', () => {
  const clip = S.makeClip(null, 0, 5);
  const { audio } = clip;
  Object.assign(audio, { normalized: true, gain: 0.5, denoise: true });
  expect(badges(clip)).toEqual(['🔇noise', '🔊norm −6.0']);
  // This is the name of a member that plain objects inherit. A lookup in an ordinary object would
  // find a function there; the Map finds nothing and the standard text is used.
  audio.denoiseMode = 'constructor';
  // A gain of 0 has no finite decibel value, yet the badge must show a number: +0.0.
  audio.gain = 0;
  audio.filters.fx = 'none';
  expect(badges(clip)).toEqual(['🔇noise', '🔊norm +0.0']);
  audio.filters.fx = 'hall';
  expect(badges(clip)).toContain('🎛filters');
});

test('a file with smooth slow motion only is not called stabilised', () => {
  const clip = S.makeClip(null, 0, 5);
  clip.stab = { path: '', srcIn: 0, srcDur: 5, strength: '', smooth: 60 };
  expect(badges(clip)).toEqual([]);
  clip.stabilized = true;
  expect(badges(clip)).toEqual(['🐢smooth']);
});
