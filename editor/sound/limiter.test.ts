import { expect, test } from 'vitest';
import { limitBuffer } from './limiter';

const sound = (channels: Float32Array[], sampleRate = 48_000) =>
  ({
    sampleRate,
    length: channels[0]!.length,
    numberOfChannels: channels.length,
    getChannelData: (i: number) => channels[i]!,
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
