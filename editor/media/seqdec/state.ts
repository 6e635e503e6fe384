// What the sequential decoder remembers between clips: its limits, the export's statistics and the log of one frame.

/** Decoded frames held ahead. Each fills graphics memory, and hardware stops decoding while too many are held. */
export const NA_PRZOD = 2;
/** Samples waiting in the decoder. */
export const KOLEJKA_MAX = 4;
/**
 * The same without hardware: there the decoder works on several frames at once, and what is ready helps while others use
 * the processor. Of large frames fewer are held, only as many as have so many pixels.
 */
export const IN_SOFTWARE = { queue: 12, frames: 16, pixels: 32_000_000 };
/** After so many ms background decoding stops waiting, so that the export can release frames. */
export const TLO_MS = 500;
/** After so many ms a silent stream or decoder counts as dead. */
export const LIMIT_MS = 15_000;

const EVENTS_MAX = 20;
const REASONS_MAX = 5;

/** Of one export. */
export interface SeqStats {
  /** Successful openings, restarts included. */
  zrodel: number;
  /** Decoded frames. */
  klatek: number;
  /** Decoded frames that nobody was given. */
  pominietych: number;
  /** Samples without a picture. */
  pustych: number;
  /** Failures, with their reasons. */
  awarie: number;
  powody: string[];
  /** Whether hardware decodes every source; null before the first. */
  sprzetowo: boolean | null;
}

export const state = {
  /** Counts since the last start. */
  staty: null as SeqStats | null,
  /** Events since they were last asked for. */
  _zdarzenia: [] as string[],
};

/** Counts anew. */
export function zeruj(): void {
  state.staty = {
    zrodel: 0,
    klatek: 0,
    pominietych: 0,
    pustych: 0,
    awarie: 0,
    powody: [],
    sprzetowo: null,
  };
}

/** Counts a failure in the statistics of the running export. */
export function countFailure(reason: string): void {
  if (!state.staty) return;
  state.staty.awarie++;
  if (state.staty.powody.length < REASONS_MAX) state.staty.powody.push(reason);
}

export function zdarz(text: string): void {
  if (state._zdarzenia.length < EVENTS_MAX) state._zdarzenia.push(text);
}

/** What was logged since the last call. */
export const zbierzZdarzenia = (): string[] => state._zdarzenia.splice(0);

export const _teraz = (): number => performance.now();

/** Whether the browser can decode films frame by frame. */
export const dostepny = (): boolean => 'VideoDecoder' in globalThis && 'EncodedVideoChunk' in globalThis;
