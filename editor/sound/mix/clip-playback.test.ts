/*
 * Checks that pieces of a file, played one after another, add up to sound without clicks or gaps.
 * The sounds come from formulas, and their pieces go through `playClip` end to end, each starting
 * where the one before ends, in fractions of a frame. The tests judge the sum, since neighbouring
 * pieces overlap at a joint.
 */
import { expect, test } from 'vitest';
import { playClip } from './clip-playback';
import { RATE } from '../rate';
import type { SegmentFile, Stereo } from './segment-file';

/** A file with this sound, and silence around it. */
const file = (frames: number, sound: (frame: number) => number): SegmentFile => ({
  frames,
  read: async (from, to) => {
    const samples = Float32Array.from({ length: to - from }, (_, i) =>
      from + i >= 0 && from + i < frames ? sound(from + i) : 0,
    );
    // Each side needs an array of its own: `playClip` fades them in place and would fade a shared
    // one twice.
    return [samples, samples.slice()];
  },
});

const tone = (frequency: number) => (frame: number) => Math.sin((2 * Math.PI * frequency * frame) / RATE);

/** What the pieces of a file give together, each from its frame `a` to `b`. */
async function mixed(source: SegmentFile, speed: number, pieces: [a: number, b: number][]) {
  const mix = new Float32Array(RATE);
  let start = 0;
  for (const [a, b] of pieces) {
    const clip = playClip(source, a, b, start, speed);
    const to = Math.min(clip.to, mix.length);
    const [left]: Stereo = await clip.read(clip.from, to);
    for (const [i, sample] of left.entries()) mix[clip.from + i] += sample;
    start += (b - a) / speed;
  }
  return mix;
}

const difference = (a: Float32Array, b: Float32Array): number =>
  a.reduce((most, sample, i) => Math.max(most, Math.abs(sample - b[i])), 0);

test.each([1, 2, 0.5, 1.2345])('a tone cut in two sounds like the whole at speed %d', async (speed) => {
  const source = file(4 * RATE, tone(3000));
  const [a, b] = [RATE / 2 + 0.4, 3 * RATE];
  const whole = await mixed(source, speed, [[a, b]]);
  // Two silent mixes would be equal too, so the tone must be there.
  expect(Math.max(...whole.subarray(100))).toBeGreaterThan(0.9);
  // Half and third frames try the rounding; the piece of 60 frames is shorter than the joint of
  // 144.
  for (const cut of [a + 20_000.5, a + 60, a + 5000 / 3]) {
    const pieces = await mixed(source, speed, [
      [a, cut],
      [cut, b],
    ]);
    expect(difference(pieces, whole)).toBeLessThan(0.003);
  }
});

test('where a clip leaves one place for another, nothing jumps', async () => {
  const pieces = await mixed(file(4 * RATE, tone(100)), 1, [
    [RATE + 120, RATE + 9000],
    [2 * RATE + 300, 3 * RATE + 300],
  ]);
  const steps = pieces.subarray(1, 20_000).map((sample, i) => Math.abs(sample - pieces[i]));
  // The tone itself moves by up to 0.013 a frame; a bare cut from -1 to -0.71 would jump by 0.29.
  expect(Math.max(...steps)).toBeLessThan(0.03);
});

test('copies of a whole recording join exactly, and it begins with its first sample', async () => {
  // The sound begins at 0.5, not at zero, so that a fade at either end would show.
  const loop = file(9600, (frame) => 0.5 + frame / 20_000);
  const copies = await mixed(loop, 1, [
    [0, 9600],
    [0, 9600],
  ]);
  const [once] = await loop.read(0, 9600);
  expect(copies.slice(0, 9600)).toEqual(once);
  expect(copies.slice(9600, 19_200)).toEqual(once);
});
