// What the media library remembers while the window is open.
import type { MediaItem } from '../model/types';

/** A sound file's peaks in 0..1. */
export interface Wave {
  waveform: Float32Array;
  /** Peaks per second. */
  rate: number;
}

/** The peaks are there once they are loaded. */
export interface PathWave extends Partial<Wave> {
  promise: Promise<Wave | null>;
}

interface ThumbJob {
  /** Key in `_klipMin`. */
  k: string;
  url: string;
  /** Seconds of the player's time. */
  t: number;
}

export const state = {
  /** Called with every file that was brought in anew, not with those of a project being opened. */
  onImport: [] as ((item: MediaItem) => void)[],
  /** Called with every file that was missing in the project and was brought in again. */
  onReturn: [] as ((item: MediaItem) => void)[],
  /** Called with every file that was made anew at another place. */
  onRenew: [] as ((item: MediaItem) => void)[],
  /** Called when a player breaks down whose file is gone, or may be another one by now. */
  onBroken: [] as (() => void)[],
  /** Set by the export, from its first check to its last question: what it asks holds for the files as they are. */
  isExportOpen: (): boolean => false,

  /** Thumbnails by the film's address and second: null while awaited, "" when there is none. */
  _klipMin: new Map<string, { url: string | null }>(),
  /** The queue of thumbnails. */
  _klipKolejka: [] as ThumbJob[],
  /** The queue is being worked off. */
  _klipTrwa: false,
  /** Starts the queue again after an export. */
  _clipTimer: undefined as ReturnType<typeof setTimeout> | undefined,
  _odrysujT: undefined as ReturnType<typeof setTimeout> | undefined,

  /** Peaks of files that are in no library, like the sound of a clip after noise reduction. */
  _pathWaves: new Map<string, PathWave>(),
};
