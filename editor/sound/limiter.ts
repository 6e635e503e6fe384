// Keeps the film's sound below full scale: it grows quieter just before each peak and recovers after it.
import { clamp } from '../base/values/numbers';
import { RATE } from './rate';

interface LimiterResult {
  /** The peak before, in dBFS; minus infinity for silence. */
  peakDb: number;
  /** How much the loudest place lost, in dB. */
  maxReductionDb: number;
  /** Frames that became quieter; with 0 nothing was changed. */
  samples: number;
}

/** Seconds over which the sound grows quieter, and in which it mostly recovers. */
const LOOK_AHEAD = 0.005;
const RELEASE = 0.15;
/** A smaller loss isn't counted. */
const UNCHANGED = 0.9999;

const toDb = (factor: number): number => 20 * Math.log10(factor);

/** Takes one value after the other, and tells the lowest of the last `size`. */
function slidingMinimum(size: number): (value: number) => number {
  // Up to `place` the newest values; from there on each is the lowest of those before them that came with or after it.
  const held = new Float32Array(size + 1).fill(Infinity);
  let place = 0;
  let newest = Infinity;
  return (value) => {
    held[place++] = value;
    newest = Math.min(newest, value);
    const lowest = Math.min(newest, held[place]);
    if (place === size) {
      for (let i = size - 1; i > 0; i--) held[i - 1] = Math.min(held[i - 1], held[i]);
      place = 0;
      newest = Infinity;
    }
    return lowest;
  };
}

/** Takes one value after the other, and tells the sum of the last `size`. */
function slidingSum(size: number): (value: number) => number {
  const held = new Float32Array(size);
  let place = 0;
  let sum = 0;
  return (value) => {
    sum -= held[place];
    held[place] = value;
    sum += held[place++];
    if (place === size) place = 0;
    return sum;
  };
}

function peakOf(channels: Float32Array[]): number {
  let peak = 0;
  for (const samples of channels)
    for (let i = 0; i < samples.length; i++) {
      const level = Math.abs(samples[i]);
      if (level > peak) peak = level;
    }
  return peak;
}

/** Changes the buffer itself. All channels grow quieter alike, so that nothing moves to the side. */
export function limitBuffer(buffer: AudioBuffer, ceilingDb = -1): LimiterResult {
  const { length, numberOfChannels } = buffer;
  const channels = Array.from({ length: numberOfChannels }, (_, i) => buffer.getChannelData(i));
  const ceiling = 10 ** (ceilingDb / 20);
  const peak = peakOf(channels);
  const result = { peakDb: toDb(peak), maxReductionDb: 0, samples: 0 };
  if (peak <= ceiling) return result;

  const rate = buffer.sampleRate || RATE;
  const ahead = Math.max(1, Math.round(rate * LOOK_AHEAD));
  const recovery = 1 - Math.exp(-1 / (rate * RELEASE));
  // Each lowest gain around a peak allows for it, so their mean does too.
  const lowest = slidingMinimum(2 * ahead + 1);
  const sum = slidingSum(2 * ahead + 1);
  let gain = 1;
  let least = 1;
  for (let next = 0; next < length + 2 * ahead; next++) {
    let level = 0;
    if (next < length) for (const samples of channels) level = Math.max(level, Math.abs(samples[next]));
    const allowed = lowest(level > ceiling ? ceiling / level : 1);
    if (next < ahead) continue;
    const around = sum(next < length + ahead ? allowed : 0);
    const i = next - 2 * ahead;
    if (i < 0) continue;
    const count = Math.min(i + ahead, length - 1) - Math.max(i - ahead, 0) + 1;
    gain = Math.min(around / count, gain + (1 - gain) * recovery);
    if (gain < 1) for (const samples of channels) samples[i] = clamp(samples[i] * gain, -ceiling, ceiling);
    if (gain < UNCHANGED) result.samples++;
    least = Math.min(least, gain);
  }
  result.maxReductionDb = -toDb(least);
  return result;
}
