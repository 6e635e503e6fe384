// The browser's recorder, with the formats and bit rates of the program.

type Settings = Omit<MediaRecorderOptions, 'mimeType'>;

/** `kind` is "audio" or "video"; the codec is a wish. */
export function newRecorder(stream: MediaStream, kind: 'audio' | 'video', bits: Settings): MediaRecorder {
  const plain = `${kind}/webm`;
  const wanted = `${plain};codecs=${kind === 'video' ? 'vp9,' : ''}opus`;
  return new MediaRecorder(stream, {
    mimeType: MediaRecorder.isTypeSupported(wanted) ? wanted : plain,
    ...bits,
  });
}

/** Bit/s. */
export const VOICE_BITS = { audioBitsPerSecond: 192_000 };
/** Milliseconds between two pieces of a voice. */
export const VOICE_SLICE = 250;
