// The live sound graph's shared parts, made on first use, and what became of the last mix.

export interface MixStats {
  /** All sounding clips of the project. */
  klipow: number;
  /** Those in the mix. */
  wMiksie: number;
  /** Media that should be heard but aren't, with the reason. */
  pominiete: { nazwa: string; powod: string }[];
}

export const state = {
  ctx: null as AudioContext | null,
  master: null as GainNode | null,
  /** All players of the film together; closed when it stops. */
  film: null as GainNode | null,
  limiter: null as DynamicsCompressorNode | null,
  /** They hear the mix before the limiter, so that the meter shows when it is too loud. */
  anL: null as AnalyserNode | null,
  anR: null as AnalyserNode | null,
  /** The film is silent, or quieter, while a voice is being recorded. */
  masterMuted: false,

  ostatniMiks: { klipow: 0, wMiksie: 0, pominiete: [] } as MixStats,
  /** The names in it of what was left out. */
  get pominieteWMiksie(): string[] {
    return state.ostatniMiks.pominiete.map(({ nazwa }) => nazwa);
  },
};
