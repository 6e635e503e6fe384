// Keeps the film's sound below full scale: it grows quieter just before each peak and recovers after it.
import { clamp } from '../base/numbers';

export interface LimiterResult {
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
  // Those that may still become the lowest, in rising order, as rings.
  const values = new Float32Array(size);
  const places = new Float64Array(size);
  let [first, end, place] = [0, 0, 0];
  return (value) => {
    while (end > first && values[(end - 1) % size] >= value) end--;
    values[end % size] = value;
    places[end++ % size] = place++;
    if (places[first % size] < place - size) first++;
    return values[first % size];
  };
}

/** Takes one value after the other, or null after the last, and tells the mean of those among the last `size`. */
function slidingMean(size: number): (value: number | null) => number {
  const values = new Float32Array(size);
  let [sum, count, place] = [0, 0, 0];
  return (value) => {
    if (place >= size) {
      sum -= values[place % size];
      count--;
    }
    if (value !== null) {
      values[place % size] = value;
      sum += values[place % size];
      count++;
    }
    place++;
    return sum / count;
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

  const rate = buffer.sampleRate || 48_000;
  const ahead = Math.max(1, Math.round(rate * LOOK_AHEAD));
  const recovery = 1 - Math.exp(-1 / (rate * RELEASE));
  // The mean of lowest gains: each of them allows for the peak in the middle, so their mean does too.
  const lowest = slidingMinimum(2 * ahead + 1);
  const mean = slidingMean(2 * ahead + 1);
  let gain = 1;
  let least = 1;
  for (let next = 0; next < length + 2 * ahead; next++) {
    let level = 0;
    if (next < length) for (const samples of channels) level = Math.max(level, Math.abs(samples[next]));
    const allowed = lowest(level > ceiling ? ceiling / level : 1);
    if (next < ahead) continue;
    const wanted = mean(next < length + ahead ? allowed : null);
    const i = next - 2 * ahead;
    if (i < 0) continue;
    gain = Math.min(wanted, gain + (1 - gain) * recovery);
    if (gain < 1) for (const samples of channels) samples[i] = clamp(samples[i] * gain, -ceiling, ceiling);
    if (gain < UNCHANGED) result.samples++;
    least = Math.min(least, gain);
  }
  result.maxReductionDb = -toDb(least);
  return result;
}
