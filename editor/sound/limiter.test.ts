import { expect, test } from 'vitest';
import { limitBuffer } from './limiter';

const sound = (channels: Float32Array[], sampleRate = 48_000) =>
  ({
    sampleRate,
    length: channels[0].length,
    numberOfChannels: channels.length,
    getChannelData: (i: number) => channels[i],
  }) as AudioBuffer;

test('a peak is brought to the ceiling on all channels alike, and the sound returns to its level', () => {
  const left = new Float32Array(48_000);
  const right = new Float32Array(48_000).fill(0.1, 20_000, 30_000);
  left[24_000] = 1;
  right[24_000] = 0.25;
  const result = limitBuffer(sound([left, right]));
  expect(result).toEqual({ peakDb: 0, maxReductionDb: expect.closeTo(1, 6), samples: 24_480 });
  const samples = [left[24_000], right[24_000], right[23_519], right[23_520]];
  expect(samples).toEqual([0.891251, 0.222813, 0.1, 0.099977].map((level) => expect.closeTo(level, 6)));
});

test('a loud passage stays below the ceiling, and what lies far from it stays as it is', () => {
  const loudAt = (i: number) => (i > 20_000 && i < 30_000 ? 1.26 : 0.5);
  const tone = Float32Array.from({ length: 96_000 }, (_, i) => loudAt(i) * Math.sin(i / 7));
  const limited = tone.slice();
  const result = limitBuffer(sound([limited], 44_100));
  expect(result.peakDb).toBeCloseTo(2, 1);
  expect(result.maxReductionDb).toBeCloseTo(3, 1);
  expect(Math.max(...limited.map(Math.abs))).toBeLessThan(0.891_251);
  expect(limited.subarray(0, 19_500)).toEqual(tone.subarray(0, 19_500));
  expect(limited.at(-1)).toBeCloseTo(tone.at(-1)!, 3);
  // Inside it the tone is only quieter, not bent.
  const gains = limited.subarray(24_000, 26_000).map((sample, i) => sample / tone[24_000 + i]);
  expect(Math.max(...gains) - Math.min(...gains)).toBeLessThan(0.001);
});

test('peaks at the very edges are limited, silence and quiet sound are left alone', () => {
  const edges = Float32Array.of(1, 0.2, -1);
  expect(limitBuffer(sound([edges])).samples).toBe(3);
  expect(Math.max(...edges.map(Math.abs))).toBeCloseTo(0.891_251, 6);
  expect(limitBuffer(sound([new Float32Array(9)]))).toEqual({
    peakDb: -Infinity,
    maxReductionDb: 0,
    samples: 0,
  });
});
