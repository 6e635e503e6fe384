/*
 * Builds WAV files from small made-up buffers, reads the header back at its fixed offsets and the
 * samples behind it, and checks that an oversized buffer throws.
 */
import { expect, test } from 'vitest';
import { bufferToWav } from './wav';

const buffer = (sampleRate: number, ...channels: number[][]) =>
  ({
    sampleRate,
    length: channels[0].length,
    numberOfChannels: channels.length,
    getChannelData: (i: number) => Float32Array.from(channels[i]),
  }) as unknown as AudioBuffer;

test('the samples stand frame after frame behind the header, cut at full scale', () => {
  const bytes = bufferToWav(buffer(48_000, [1, 0.5, 1.7], [-1, -0.5, NaN]));
  expect(String.fromCharCode(...bytes.subarray(0, 4), ...bytes.subarray(8, 16))).toBe('RIFFWAVEfmt ');
  expect(String.fromCharCode(...bytes.subarray(36, 40))).toBe('data');
  // Left and right alternate. 0.5 * 32767 is 16383.5 and loses its fraction, while negative values
  // scale by 32768; 1.7 is cut to 1, and NaN ends as 0.
  expect([...new Int16Array(bytes.buffer, 44)]).toEqual([32767, -32768, 16383, -16384, 32767, 0]);
  const numbers = new Uint32Array(bytes.buffer, 0, 11);
  expect([numbers[1], numbers[4], numbers[10]]).toEqual([36 + 12, 16, 12]);
});

test('the header names the channels and the rate of the sound', () => {
  const { buffer: bytes } = bufferToWav(buffer(44_100, [0]));
  // Format, channels, then rate and bytes per second, bytes per frame, bits per sample.
  expect([...new Uint16Array(bytes, 20, 2)]).toEqual([1, 1]);
  expect([...new Uint32Array(bytes, 24, 2)]).toEqual([44_100, 88_200]);
  expect([...new Uint16Array(bytes, 32, 2)]).toEqual([2, 16]);
});

test('a sound longer than the format can say is refused before anything is written', () => {
  // 2 ** 30 frames of 4 bytes make 2 ** 32 bytes even before the header is added.
  const long = { sampleRate: 48_000, length: 2 ** 30, numberOfChannels: 2 } as AudioBuffer;
  expect(() => bufferToWav(long)).toThrow('too long for a WAV file');
});
