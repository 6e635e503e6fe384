// What the recording of the screen remembers.
import type { Tape } from '../tape';
import type { RecordingOptions, Size } from './options';
import type { RecordingReport } from './report';

/** One recording, from the first frame to its clips. */
export interface Session {
  options: RecordingOptions;
  /** Of the film, with its frames per second. */
  shot: Size & { fps: number };
  /** The captured screen, or window, and what the computer plays. */
  stream: MediaStream;
  /** Being opened; null when the user wants no narration. */
  microphone: Promise<MediaStream> | null;
  /** Null while the hardware makes the film. */
  film: Tape | null;
  /** What the computer plays, beside a film that the hardware makes. */
  sound: Tape | null;
  /** The narration. */
  voice: Tape | null;
  /** Seconds of the timeline at which its clips begin. */
  start: number;
}

export const state = {
  /** From the moment that the recorders run until they are told to end. */
  recording: false,
  /** From the first question to the last clip. */
  busy: false,
  /** The one that runs. */
  _session: null as Session | null,
  _isSaving: false,
  /** Settles when the last one is a clip. */
  _finished: Promise.resolve(),
  /** Number of the last film in the library, and of the sound that lies beside it. */
  _count: 0,
  /** Told what becomes known of a recording; `isNew` begins the next one. */
  onReport: [] as ((facts: RecordingReport, isNew: boolean) => void)[],
};

export function report(facts: RecordingReport, isNew = false): void {
  for (const listener of state.onReport) listener(facts, isNew);
}
