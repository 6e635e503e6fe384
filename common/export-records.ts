// Records of the bridge for the export, its working copies and sample streams, and the screen recording.
import type { SharedPlace } from '../desktop/server/shared-files';

/**
 * What one frame request carries: "h264" and "av1hw" a chunk of the hardware encoder, "av1h264" a chunk of an
 * intermediate H.264 stream, "sw" a drawn picture in the colours of HD television.
 */
export type ExportMode = 'h264' | 'av1hw' | 'av1h264' | 'sw';

/** In memory that the page shares, else the bytes themselves. */
export type DrawnFrame = SharedPlace | Uint8Array;

export interface ExportOptions {
  width: number;
  height: number;
  fps: number;
  outPath: string;
  /** The sound mix in the temporary folder; null exports without sound. */
  audioPath: string | null;
  /** Quality on the x264 scale. */
  crf: number;
  mode: ExportMode;
  format: 'h264' | 'av1';
  /** Bit/s typed by the user; 0 leaves it to `autoBitrate`. */
  videoBitrate: number;
  autoBitrate: number;
  /** Share of the H.264 bit rate that AV1 gets. */
  av1Factor: number;
  rateMode: 'constant' | 'variable';
  /** Only false turns it off. */
  faststart?: boolean;
}

/** Seconds of a source file. */
export interface SourceRange {
  a: number;
  b: number;
}

export interface WorkCopyOptions {
  /** Every clip of this file takes its frames from the sequential decoder. */
  sekwencyjnie: boolean;
  /** What the clips show of the file. */
  zakresy: SourceRange[];
}

/** A part of a working copy: second t of the source is second t - a of the file. */
export interface ProxyPiece extends SourceRange {
  path: string;
}

export interface DiskFull {
  brakMiejsca: true;
  /** The folder that has no room. */
  katalog: string;
}

/** Null: no copy is needed or possible, play the source. A text: a copy of the whole file. */
export type WorkCopy = string | ProxyPiece[] | DiskFull | null;

export interface DiskSpace {
  dir: string;
  root: string;
  /** Bytes; null when the file system could not be asked. */
  free: number | null;
  total: number | null;
}

export interface FreeSpace {
  out: DiskSpace;
  temp: DiskSpace;
  /** Both lie on one disk. */
  tenSamDysk: boolean;
}

/** An open stream of a file's video samples, as fragmented MP4. */
export interface SeqHandle {
  id: number;
  /** Seconds to take off every sample's time, to count from the film's beginning. */
  start: number;
  codec: string;
  fps: number;
  rotation: 0 | 90 | 180 | 270;
}

export interface RecordingStart {
  fps: number;
  /** "" for none. */
  audioPath: string;
  /** The tape of what the computer plays meanwhile: it comes into the film at the end, also after a crash. */
  soundTape?: string;
}

export interface RecordingSound {
  videoPath: string;
  audioPath: string;
}

/** What the files of a recording hold: the screen, the computer's sound, and the narration with and without a screen. */
export const RECORDING_PARTS = ['nagranie-ekranu', 'dzwiek-komputera', 'lektor-ekran', 'lektor'] as const;
export type RecordingPart = (typeof RECORDING_PARTS)[number];
