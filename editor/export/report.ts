// What an export tells of itself at its end, for the diagnostics.
import type { ExportMode } from '../../common/export-records';
import type { SeqStats } from '../media/seqdec/state';

/** A video source of the exported range. */
export interface SourceRecord {
  nazwa: string;
  /** The file that the players play. */
  plik: string;
  /** 0 when unknown. */
  fps: number;
  /** A working copy is used. */
  kopia: boolean;
  /** Pieces of a copy that isn't whole, and the seconds that they hold. */
  fragmentow?: number;
  sekundKopii?: number;
}

/** Milliseconds spent on the stages of frames. */
export interface StageTimes {
  /** Getting the source pictures ready. */
  przygotowanie: number;
  render: number;
  /** Handing drawn frames over, where the host encodes them. */
  transport: number;
  /** Waiting for the host to take them. */
  wysylka: number;
  /** Waiting for the hardware encoder and the host. */
  koder: number;
  /** Handing the drawn picture to the hardware encoder. */
  klatkaVf: number;
}

/** One of the slowest frames. */
export interface SlowFrame extends Omit<StageTimes, 'transport' | 'wysylka'> {
  /** Counted from 1. */
  f: number;
  ms: number;
  /** Seconds of the project. */
  czas: number;
  /** Ids of the visible clips. */
  klipy: string[];
  /** What the sequential decoder logged meanwhile. */
  zdarzenia: string[];
}

export interface SoundRecord {
  /** Why there is no mix at all. */
  blad: string | null;
  /** Clips with sound, and those of them in the mix. */
  klipow: number;
  wMiksie: number;
  /** Left out, with the reason. */
  pominiete: { nazwa: string; powod: string }[];
  /** Length in seconds. */
  sekund: number;
  /** Peak in dBFS before the limiter; null for silence. */
  szczytDb: number | null;
  /** Only when the limiter acted: dB, and seconds of the film. */
  ogranicznikDb?: number;
  ogranicznikS?: number;
}

/** Of all sequential decoders; `wideo` counts the clips that fell back to their player. */
export type DecoderStats = SeqStats & { wideo: number };

interface Common {
  format: string;
  /** Whether the film was, or would have been, encoded by hardware. */
  sprzetowy: boolean;
  /** With fast preview. */
  szybki: boolean;
  w: number;
  h: number;
  fps: number;
  /** Frames of the film. */
  klatek: number;
  /** Length in seconds. */
  sekund: number;
  plik: string;
  zrodla: SourceRecord[];
  /** Null without a sequential decoder. */
  seq: DecoderStats | null;
  /** The slowest frames. */
  wolne: SlowFrame[];
}

export interface FinishedExport extends Common, StageTimes {
  blad?: undefined;
  /** The way of the pictures to the host. */
  tor: ExportMode;
  faststart: boolean;
  dzwiek: SoundRecord;
  jakosc: string;
  /** Bit/s of the picture. */
  bitrate: number;
  /** Seconds of getting ready, of the frames, and of completing the file. */
  sekPrzygotowania: number;
  sekPetli: number;
  sekFinalizacji: number;
  /** Sources that got a working copy. */
  kopie: number;
}

export interface FailedExport extends Common {
  blad: string;
  /** The frame that was being made, counted from 1. */
  klatka: number;
  /** Null while no path had been chosen. */
  tor: ExportMode | null;
}

export type ExportReport = FinishedExport | FailedExport;
