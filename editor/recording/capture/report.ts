// What a screen recording tells of itself, for the diagnostics; each fact comes as soon as it is known.
import type { RecordingOptions } from './options';
import type { TrackCounts } from '../encoder/screen-enc';

/** Lengths are in seconds, gaps in milliseconds. */
export interface RecordingReport {
  /** Of the film. */
  w?: number;
  h?: number;
  fps?: number;
  /** Of what was captured; when they differ from the film's, the frames are scaled. */
  zrodloW?: number;
  zrodloH?: number;
  skalowanie?: boolean;
  /** The computer's own sound was recorded too. */
  dzwiekSystemu?: boolean;
  hint?: RecordingOptions['hint'];
  /** Bit/s that the hardware accepted, or that the browser's recorder was asked for. */
  bityZadane?: number;
  /** Encoded by hardware. */
  sprzetowy?: boolean;
  /** As the user reads it. */
  koder?: string;
  /** Chunks of the browser's recorder, or frames that the hardware got. */
  porcje?: number;
  bajty?: number;
  dlugoscWebm?: number;
  /** Of the clip. */
  dlugoscKoncowa?: number;

  /** By hardware only: frames that were captured, repeated to fill gaps, and received from the screen. */
  klatekPrawdziwych?: number;
  klatekDuplikatow?: number;
  klatekOdebranych?: number;
  /** Between received frames. */
  lukaMediana?: number;
  lukaMax?: number;
  kolejkaMax?: number;
  statyToru?: TrackCounts | null;
  /** The longest gap between two ticks of the 50 ms clock, and how many ticks came far too late. */
  tikMax?: number;
  tikowSpoznionych?: number;

  /** How the film became an MP4, as the user reads it; "✖" first when it didn't. */
  konwersja?: string;

  /** The narration. */
  micPorcje?: number;
  micBajty?: number;
  micDlugosc?: number;
}
