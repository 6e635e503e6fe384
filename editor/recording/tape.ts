// Records a stream into a file that grows on the disk: what was recorded outlives whatever happens to the window.
import type { RecordingPart } from '../../common/bridge';
import { zx } from '../base/bridge';
import { debounce } from '../base/debounce';

/** A recorder may run seconds behind. One that delivers nothing for so long won't end any more. */
const SILENCE_MS = 15_000;
/** Milliseconds between two pieces of a voice. */
export const VOICE_SLICE = 250;
/** Bit/s. */
export const VOICE_BITS = { audioBitsPerSecond: 192_000 };
/** Bytes of a shorter sound than anybody wants. */
export const SOUND_BYTES = 2000;

/** The best first. VP9 costs three times as much as H.264: it begins with a frozen picture, and then loses frames. */
const CODECS = { video: ['h264,opus', 'vp9,opus'], audio: ['opus'] };

const mimeTypes = (kind: keyof typeof CODECS): string[] =>
  CODECS[kind].map((codecs) => `${kind}/webm;codecs=${codecs}`);

/** Without the graphics hardware too a screen is recorded as sharp as it should be. */
export const hasGoodSoftware = (): boolean => MediaRecorder.isTypeSupported(mimeTypes('video')[0]);

export function newRecorder(
  stream: MediaStream,
  kind: keyof typeof CODECS,
  bits: Omit<MediaRecorderOptions, 'mimeType'>,
): MediaRecorder {
  const mimeType = mimeTypes(kind).find((type) => MediaRecorder.isTypeSupported(type)) ?? `${kind}/webm`;
  return new MediaRecorder(stream, { mimeType, ...bits });
}

export function release(stream: MediaStream | null | undefined): void {
  for (const track of stream?.getTracks() ?? []) track.stop();
}

interface Recorded {
  path: string;
  bytes: number;
  pieces: number;
  /** Why it ended before it was stopped; null when all is well. */
  fault: Error | null;
}

export interface Tape {
  path: string;
  start(): void;
  isRunning(): boolean;
  stop(): void;
  /** All is on the disk. The recorder may end by itself: the microphone was pulled, the disk is full. Never rejects. */
  ended: Promise<Recorded>;
  /** For what isn't wanted after all. */
  drop(): Promise<unknown>;
}

/** Lets the stream go when it has ended, not before: the recorder may run behind. `slice` is in milliseconds. */
export async function newTape(part: RecordingPart, recorder: MediaRecorder, slice: number): Promise<Tape> {
  const path = await zx.tapeBegin(part);
  const recorded: Recorded = { path, bytes: 0, pieces: 0, fault: null };
  let writing = Promise.resolve();

  let end = (): void => {};
  const lastPiece = new Promise<void>((resolve) => (end = resolve));
  const endSoon = debounce(() => end(), SILENCE_MS);
  const stop = (): void => {
    if (recorder.state === 'inactive') return;
    recorder.stop();
    endSoon();
  };
  const fail = (error: Error): void => {
    recorded.fault ??= error;
    stop();
  };
  async function write(piece: Blob): Promise<void> {
    // What follows a lost piece can't be played.
    if (recorded.fault) return;
    await zx.tapeWrite(path, new Uint8Array(await piece.arrayBuffer()));
    recorded.bytes += piece.size;
    recorded.pieces++;
  }
  recorder.addEventListener('dataavailable', ({ data }) => {
    if (data.size > 0) writing = writing.then(() => write(data)).catch(fail);
    if (recorder.state === 'inactive') endSoon();
  });
  recorder.addEventListener('error', (event) => fail(event.error));
  recorder.addEventListener('stop', () => end());

  return {
    path,
    start: () => recorder.start(slice),
    isRunning: () => recorder.state !== 'inactive',
    stop,
    ended: lastPiece.then(async () => {
      release(recorder.stream);
      await writing;
      await zx.tapeEnd(path).catch(fail);
      return recorded;
    }),
    drop() {
      stop();
      release(recorder.stream);
      return zx.tapeDelete(path).catch(() => {});
    },
  };
}
