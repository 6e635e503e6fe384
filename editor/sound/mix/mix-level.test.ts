/*
 * Checks the level of a clip at chosen seconds of a mix, through its fades and past its end.
 * `levelChanges` gives the corners of the level's line, and `addSound` applies them to a constant
 * sound of 1, so that the samples in the mix are the levels themselves.
 */
import { expect, test } from 'vitest';
import { S } from '../../model/s';
import { addSound, levelChanges } from './mix-level';
import { RATE } from '../rate';

/** The levels of a clip of 10 seconds and volume 0.8 at these seconds of a mix, when it is heard between two of them. */
function levels(fades: object, age: number, from: number, to: number, seconds: number[]): number[] {
  const clip = { ...S.makeClip(null, 0, 10), volume: 0.8 };
  Object.assign(clip.audio, fades);
  const sides = [0, 1].map(() => new Float32Array(12 * RATE));
  // `addSound` asks nothing else of the mix, so no real audio buffer is needed.
  const mix = { getChannelData: (side: number) => sides[side] } as unknown as AudioBuffer;
  const sound = new Float32Array(12 * RATE).fill(1);
  addSound(mix, 0, [sound, sound], levelChanges(clip, age, from, to));
  return seconds.map((second) => {
    // `second * RATE` must be a whole number, or the array gives undefined.
    const [left, right] = sides.map((side) => side[second * RATE]);
    expect(left).toBe(right);
    // Rounding also turns the 0.0001 at which a fade-out ends into 0.
    return Number(left.toFixed(3));
  });
}

// A fade-out keeps its beginning but ends with what is heard: cut off at 8, it falls from 6 to 8
// and not to 10. Where both fades overlap their shares multiply, so second 5 has 0.8 * 5/8 * 5/8 =
// 0.3125.
test.each([
  ['without fades', {}, 0, 1, 11, { 0.99: 0.8, 5: 0.8, 11.5: 0.8 }],
  ['fading in', { fadeIn: 2 }, 0, 1, 11, { 0.99: 0, 1: 0, 2: 0.4, 3: 0.8, 10: 0.8 }],
  ['begun before the range', { fadeIn: 1 }, 0.4, 0, 9.6, { 0: 0.32, 0.3: 0.56, 0.6: 0.8, 9: 0.8 }],
  ['fading out, and what rings on too', { fadeOut: 4 }, 0, 1, 11, { 7: 0.8, 9: 0.4, 11: 0, 11.5: 0 }],
  ['ending with the range', { fadeOut: 4 }, 0, 0, 8, { 6: 0.8, 7: 0.4, 8: 0 }],
  ['begun while it fades out', { fadeOut: 4 }, 8, 0, 2, { 0: 0.4, 1: 0.2, 2: 0 }],
  ['fading in and out at once', { fadeIn: 8, fadeOut: 8 }, 0, 0, 10, { 1: 0.1, 5: 0.313, 9: 0.1 }],
  ['range ends while it fades in', { fadeIn: 8 }, 0, 0, 4, { 0: 0, 2: 0.2, 3.99: 0.399 }],
])('a clip %s', (_, fades, age, from, to, expected) => {
  const seconds = Object.keys(expected).map(Number);
  const heard = levels(fades, age, from, to, seconds);
  expect(Object.fromEntries(seconds.map((second, i) => [second, heard[i]]))).toEqual(expected);
});
