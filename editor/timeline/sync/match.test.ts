import { expect, test } from 'vitest';
import { _rng } from '../../sound/filters/random';
import { bestLag, PEWNOSC_OK } from './best-lag';
import { type ClipSound, match, NCC_OK, RATE } from './match';
import { onsets } from './onsets';
import { verify } from './verify';

interface Knock {
  at: number;
  /** Two of one seed are the same knock. */
  seed: number;
  gain?: number;
  /** Samples in which it fades. */
  fade?: number;
}

function sound(seconds: number, noise: number, knocks: Knock[]): ClipSound {
  const random = _rng(seconds);
  const pcm = Float32Array.from({ length: seconds * RATE }, () => noise * (2 * random() - 1));
  for (const { at, seed, gain = 0.5, fade = 80 } of knocks) {
    const wave = _rng(seed);
    const begin = Math.round(at * RATE);
    for (let i = 0; i < 4 * fade && begin + i < pcm.length; i++)
      pcm[begin + i] += gain * (2 * wave() - 1) * Math.exp(-i / fade);
  }
  return { pcm, kr: onsets(pcm, RATE) };
}

test('one knock is found in two recordings, whatever their levels', () => {
  const knock = (at: number, gain: number) => sound(3, 0, [{ at, gain, seed: 12345, fade: 20 }]);
  const [a, b] = [knock(1.5, 0.8).kr, knock(1, 0.3).kr];
  expect(a).toHaveLength(2996);
  const { lag, score, pewnosc } = bestLag(a, b);
  expect(lag).toBeCloseTo(500, 2);
  expect(bestLag(b, a).lag).toBeCloseTo(-500, 2);
  expect(score).toBeGreaterThan(0.999);
  expect(pewnosc).toBeGreaterThan(100);
});

test('the waves tell the time more exactly than the curves', () => {
  const [a, b] = [sound(9, 0.01, [{ at: 7.0005, seed: 1 }]), sound(5, 0.03, [{ at: 1.00125, seed: 1 }])];
  const { lag, event, pewnosc } = match(a, b);
  expect(lag).toBeCloseTo(5.99925, 4);
  expect(event).toBeCloseTo(7, 2);
  expect(pewnosc).toBeGreaterThan(2);
});

test('a dull knock is recognised in spite of hiss', () => {
  const dull = (noise: number): Float32Array => {
    const { pcm } = sound(1, 0, [{ at: 0.5, seed: 1 }]);
    const hiss = _rng(noise);
    return pcm.map((now, i) => (i > 1 ? (now + 2 * pcm[i - 1] + pcm[i - 2]) / 4 : 0) + (hiss() - 0.5) / 15);
  };
  expect(verify(dull(7), dull(8), 0.5, 0.5, RATE).ncc).toBeGreaterThan(NCC_OK);
});

test('two different knocks are no shared one', () => {
  for (let seed = 1; seed <= 9; seed++) {
    const { ncc, pewnosc } = match(
      sound(9, 0.01, [{ at: 7, seed }]),
      sound(8, 0.01, [{ at: 1, seed: seed + 90 }]),
    );
    expect([ncc < NCC_OK, pewnosc < PEWNOSC_OK]).toEqual([true, true]);
  }
});

test('music that repeats itself is found at the right one of its beats', () => {
  // Every beat sounds alike but for its waves.
  const music = (from: number, to: number): Knock[] =>
    Array.from({ length: to - from }, (_, i) => ({
      at: i * 0.5 + 0.1,
      seed: from + i,
      gain: i % 4 ? 0.2 : 0.5,
    }));
  const { lag, pewnosc } = match(sound(20, 0.01, music(0, 40)), sound(14, 0.02, music(12, 40)));
  expect(lag).toBeCloseTo(6, 3);
  expect(pewnosc).toBeGreaterThanOrEqual(PEWNOSC_OK);
});

test('silence has nothing in common with anything', () => {
  expect(match(sound(2, 0, []), sound(3, 0.1, []))).toMatchObject({ pewnosc: 0, event: null });
});
