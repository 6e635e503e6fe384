// Whether two microphones heard the same event: then its waves are alike, not only its loudness.

/** Seconds of sound that are compared, … */
const LENGTH = 0.08;
/** … beginning this long before the event. */
const BEFORE = 0.02;
/** Seconds by which the event's time may be off. */
const REACH = 0.006;

/**
 * A stretch with little but its tones of 1 to 3 kHz, at the usual rate of 8000: a steady hum is alike at every shift, and
 * the hiss of two microphones at none.
 */
function middleTones(pcm: Float32Array, from: number, length: number): Float64Array {
  return Float64Array.from({ length }, (_, n) => {
    const i = from + n;
    return i > 3 && i < pcm.length ? pcm[i] - 2 * pcm[i - 2] + pcm[i - 4] : 0;
  });
}

/** `tA` and `tB` are the event's seconds in the two sounds; `dt` corrects the latter, `ncc` is 1 for equal waves. */
export function verify(
  pa: Float32Array,
  pb: Float32Array,
  tA: number,
  tB: number,
  rate: number,
): { ncc: number; dt: number } {
  const length = Math.round(LENGTH * rate);
  const reach = Math.round(REACH * rate);
  const a = middleTones(pa, Math.round((tA - BEFORE) * rate), length);
  const b = middleTones(pb, Math.round((tB - BEFORE) * rate) - reach, length + 2 * reach);
  const energyA = a.reduce((sum, value) => sum + value * value, 0);
  const best = { ncc: 0, dt: 0 };
  for (let s = 0; s <= 2 * reach; s++) {
    let [product, energyB] = [0, 0];
    for (let i = 0; i < length; i++) {
      product += a[i] * b[s + i];
      energyB += b[s + i] ** 2;
    }
    const ncc = energyA && energyB ? Math.abs(product) / Math.sqrt(energyA * energyB) : 0;
    if (ncc > best.ncc) Object.assign(best, { ncc, dt: (s - reach) / rate });
  }
  return best;
}
