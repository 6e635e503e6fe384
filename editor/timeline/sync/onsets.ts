// How suddenly a sound begins, over time: a clap stands out whatever the microphone.

/** Values of the curve for each second. */
export const ENV_HZ = 1000;
/** The level is taken over this many values of the curve, … */
const WINDOW = 4;
/** … and compared with the mean of those that lie this far back. */
const BEFORE = { from: 16, to: 4 };

/** Where the level of `pcm` rises above what it was just before, one value for each millisecond. */
export function onsets(pcm: Float32Array, rate: number): Float64Array {
  const hop = Math.max(1, Math.round(rate / ENV_HZ));
  const n = Math.max(0, Math.floor((pcm.length - WINDOW * hop) / hop));
  // The difference between neighbours leaves out engines, wind and booming rooms.
  const energy = new Float64Array(pcm.length + 1);
  for (let i = 0; i < pcm.length; i++) {
    const change = i > 0 ? pcm[i] - pcm[i - 1] : 0;
    energy[i + 1] = energy[i] + change * change;
  }
  const levels = new Float64Array(n);
  for (let k = 0; k < n; k++) {
    const begin = k * hop;
    levels[k] = Math.sqrt((energy[begin + WINDOW * hop] - energy[begin]) / (WINDOW * hop));
  }
  const curve = new Float64Array(n);
  for (let k = BEFORE.from; k < n; k++) {
    let sum = 0;
    for (let i = k - BEFORE.from; i <= k - BEFORE.to; i++) sum += levels[i];
    curve[k] = Math.max(0, levels[k] - sum / (BEFORE.from - BEFORE.to + 1));
  }
  return curve;
}
