/*
 * Builds effects without rendering them and checks what they schedule, through spies on the
 * prototypes of the audio nodes and parameters. The random numbers are seeded with the effect's
 * id, so counts and times are the same in every run. A changed number here means that the effect
 * sounds different.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { RATE } from '../rate';
import { byId, LIST } from './list';
import { _seed } from '../../base/values/random';
import { _rng } from '../filters/random';

// Takes the spies off, so that each test counts only its own calls.
afterEach(() => void vi.restoreAllMocks());

function build(id: string): void {
  // One sample long, because nothing is rendered.
  const ctx = new OfflineAudioContext(2, 1, RATE);
  byId(id)!.build({ ctx, out: ctx.destination, r: _rng(_seed(id)) });
}

// A random number drawn out of turn changes all that follow, and with them these counts.
test.each([
  // 9 keys of four noises, 2 space bars of two.
  ['typing', 40, 0],
  ['glitch', 3, 6],
  ['vinyl', 1 + 19, 0],
  ['applause', 108, 0],
  ['rain', 2 + 113, 0],
  ['forest', 1, 12],
  // 6 of the crackles with the pop of a log.
  ['fire', 1 + 35 + 6, 0],
])('%s has its events: %i noises, %i tones', (id, noises, tones) => {
  // `_noise` and `_osc` start each source once, so starts count sources.
  const noise = vi.spyOn(AudioBufferSourceNode.prototype, 'start');
  const tone = vi.spyOn(OscillatorNode.prototype, 'start');
  build(id);
  expect([noise.mock.calls.length, tone.mock.calls.length]).toEqual([noises, tones]);
});

test('the scooter fires 42 times after its ignition', () => {
  const tone = vi.spyOn(OscillatorNode.prototype, 'start');
  build('scooter');
  expect(tone.mock.calls.filter(([t]) => t! >= 1.18)).toHaveLength(42);
});

test('the six people laugh in syllables of their own number', () => {
  const ramps = vi.spyOn(AudioParam.prototype, 'exponentialRampToValueAtTime');
  build('laugh');
  // The parameter that each ramp was called on. The set keeps them in order of first use, two for
  // each person.
  const { contexts } = ramps.mock;
  // Each syllable shapes the level and the pitch.
  expect([...new Set(contexts)].map((param) => contexts.filter((one) => one === param).length)).toEqual(
    [9, 7, 8, 9, 7, 9].flatMap((syllables) => [syllables, syllables]),
  );
});

test('the thunder rolls until the end', () => {
  const ramps = vi.spyOn(AudioParam.prototype, 'linearRampToValueAtTime');
  build('thunder');
  // The roll curve is the last to use linear ramps. Its first point is a jump and not among them:
  // 14 are the first peak, six pairs of trough and peak, and the end.
  const rolls = ramps.mock.calls.slice(-14).map(([level, t]) => [t.toFixed(4), level.toFixed(4)]);
  expect(rolls[0]).toEqual(['0.3000', '1.0000']);
  expect(rolls.slice(-2)).toEqual([
    ['5.1665', '0.2238'],
    ['5.9500', '0.0001'],
  ]);
});

test('nothing of a background touches the ends of its loop', () => {
  const noise = vi.spyOn(AudioBufferSourceNode.prototype, 'start');
  const tone = vi.spyOn(OscillatorNode.prototype, 'start');
  for (const { id } of LIST.filter(({ loop }) => loop)) build(id);
  // Leaves out sources that start at 0 or without a time.
  const starts = [...noise.mock.calls, ...tone.mock.calls].flatMap(([t]) => t || []);
  expect(Math.min(...starts)).toBeGreaterThanOrEqual(0.02);
  expect(Math.max(...starts)).toBeLessThan(7.94);
});
