// The live sound graph's shared parts, made on first use.
export const state = {
  ctx: null as AudioContext | null,
  master: null as GainNode | null,
  limiter: null as DynamicsCompressorNode | null,
  /** They hear the mix before the limiter, so that the meter shows when it is too loud. */
  anL: null as AnalyserNode | null,
  anR: null as AnalyserNode | null,
  /** The film is silent, or quieter, while a voice is being recorded. */
  masterMuted: false,
};
