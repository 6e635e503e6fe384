// What the microphone test remembers while its window is open.
import type { Ear } from './listen';

export const state = {
  _stream: null as MediaStream | null,
  _ear: null as Ear | null,
  /** Counts the openings of a microphone: one that comes too late is let go. */
  _opening: 0,
  /** The loop of the level meter. */
  _raf: 0,

  /** Level and held peak as they are shown, 1 at full scale, and when each was last new. */
  _lvl: 0,
  _peakHold: 0,
  _peakHoldT: 0,
  _lastSoundT: 0,

  /** Of the sample that is being recorded. */
  _rec: null as MediaRecorder | null,
  _recTimer: undefined as ReturnType<typeof setInterval> | undefined,
  /** Address of the last sample. */
  _sampleUrl: '',
  _sampleAudio: null as HTMLAudioElement | null,
};
