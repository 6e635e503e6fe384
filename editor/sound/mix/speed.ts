// Plays sound faster or slower, with its pitch, as clean as the players of the preview do.
import type { Stereo } from './segment-file';

/** Waves of the highest tone that a sample is calculated from, to each side. */
const WAVES = 12;
/** The share of the highest tones that can be kept without new ones coming up. */
const KEPT = 0.9;
/** Places between two samples for which the weights are known; with 1000 every usual speed falls on them. */
const PLACES = 1000;

interface SpeedChange {
  /** Samples that are needed before the first place and after the last. */
  reach: number;
  /** `count` samples, the first from place `at` of the sound and each next `speed` further. */
  play(sound: Stereo, at: number, count: number): Stereo;
}

export function speedChange(speed: number): SpeedChange {
  // Faster, high tones would leave what can be heard and come back as others.
  const top = KEPT * Math.min(1, 1 / speed);
  const reach = Math.ceil(WAVES / top);
  // Most speeds need few of them.
  const weights = Array.from({ length: PLACES }, (): Float32Array | null => null);

  function play([left, right]: Stereo, at: number, count: number): Stereo {
    const [l, r] = [new Float32Array(count), new Float32Array(count)];
    for (let i = 0; i < count; i++) {
      const place = Math.round((at + i * speed) * PLACES);
      const part = place % PLACES;
      const weight = (weights[part] ??= weightsAt(part / PLACES, top, reach));
      const first = Math.floor(place / PLACES) - reach + 1;
      let sumL = 0;
      let sumR = 0;
      for (let k = 0; k < weight.length; k++) {
        sumL += weight[k] * left[first + k];
        sumR += weight[k] * right[first + k];
      }
      l[i] = sumL;
      r[i] = sumR;
    }
    return [l, r];
  }
  return { reach, play };
}

/** What each of the samples around a place counts, which lies `part` of the way between the two in the middle. */
function weightsAt(part: number, top: number, reach: number): Float32Array {
  const weights = Float32Array.from({ length: 2 * reach }, (_, k) => {
    const distance = k - reach + 1 - part;
    const angle = Math.PI * distance;
    const wave = distance === 0 ? 1 : Math.sin(angle * top) / (angle * top);
    // Blackman's window.
    return wave * (0.42 + 0.5 * Math.cos(angle / reach) + 0.08 * Math.cos((2 * angle) / reach));
  });
  const sum = weights.reduce((total, weight) => total + weight);
  return weights.map((weight) => weight / sum);
}
