// What the browser's compressor does besides pressing loud sound down.

type Curve = Required<Pick<DynamicsCompressorOptions, 'threshold' | 'knee' | 'ratio'>>;

/** Seconds by which everything comes out later. */
export const LOOK_AHEAD = 0.006;

/** The part of what it takes from a full-scale sound that it adds to everything. */
const MAKE_UP = 0.6;

/** How far the sound has risen above the threshold, in decibels, where the knee ends and the ratio holds. */
function riseInKnee({ knee, ratio }: Curve): number {
  const end = 10 ** (knee / 20);
  let [low, high] = [1e-3, 1e3];
  let level = 1;
  // The knee's bend has no formula: the curve's slope at its end must be that of the ratio.
  for (let i = 0; i < 30; i++) {
    const bend = Math.sqrt(low * high);
    const slope = Math.exp(-bend * (end - 1));
    level = 1 + (1 - slope) / bend;
    if ((slope * end) / level > 1 / ratio) low = bend;
    else high = bend;
  }
  return 20 * Math.log10(level);
}

/** The factor that brings sound below the threshold back to its own loudness. */
export function undoMakeUp(curve: Curve): number {
  const { threshold, knee, ratio } = curve;
  const fullScale = threshold + riseInKnee(curve) - (threshold + knee) / ratio;
  return 10 ** ((MAKE_UP * fullScale) / 20);
}
