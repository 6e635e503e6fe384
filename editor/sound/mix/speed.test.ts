/*
 * Plays sine tones at five speeds and holds the result against a calculated sine, then checks that
 * a tone too high for the speed is all but silent.
 */
import { expect, test } from 'vitest';
import { RATE } from '../rate';
import { speedChange } from './speed';

const tone = (frequency: number, length: number): Float32Array<ArrayBuffer> =>
  Float32Array.from({ length }, (_, i) => Math.sin((2 * Math.PI * frequency * i) / RATE));

test.each([0.25, 0.8, 1.5, 2, 5])('at speed %d tones move, and none comes up that was not there', (speed) => {
  const { reach, play } = speedChange(speed);
  const count = 4800;
  const hear = (frequency: number) => {
    // Covers the last place and `reach` samples beyond it.
    const sound = tone(frequency, 2 * reach + Math.ceil(count * speed) + 1);
    return play([sound, sound], reach, count)[0];
  };
  // At speed 5 this is 3000 Hz, which comes out at 15 kHz.
  const heard = Math.min(15_000, 15_000 / speed);
  // Its start lies `reach` samples into the tone.
  const shift = (heard * reach) / RATE;
  const wanted = Float32Array.from({ length: count }, (_, i) =>
    Math.sin(2 * Math.PI * (shift + (heard * speed * i) / RATE)),
  );
  expect(hear(heard).every((sample, i) => Math.abs(sample - wanted[i]) < 0.01)).toBe(true);
  // Would come out at 30 kHz, above half of `RATE`. At 0.25 and 0.8 the source can't hold such a
  // tone.
  const tooHigh = 30_000 / speed;
  if (tooHigh < RATE / 2) expect(Math.max(...hear(tooHigh).map(Math.abs))).toBeLessThan(0.001);
});
