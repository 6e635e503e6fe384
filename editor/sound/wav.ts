// Sound as the bytes of a WAV file, and back.
import { clamp } from '../base/values/numbers';

const HEADER = 44;
const BYTES_PER_SAMPLE = 2;
const FULL_SCALE = 0x8000;

/** 16-bit PCM with the buffer's own channels and rate. */
export function bufferToWav(buffer: AudioBuffer): Uint8Array<ArrayBuffer> {
  const { length, numberOfChannels, sampleRate } = buffer;
  const frameBytes = numberOfChannels * BYTES_PER_SAMPLE;
  const dataBytes = length * frameBytes;
  // The format's size fields have 32 bits; what is longer would be written with a broken header.
  if (dataBytes + HEADER > 2 ** 32) throw new RangeError('too long for a WAV file');
  const bytes = new Uint8Array(HEADER + dataBytes);
  const view = new DataView(bytes.buffer);
  const text = new TextEncoder();
  bytes.set(text.encode('RIFF'));
  view.setUint32(4, HEADER - 8 + dataBytes, true);
  bytes.set(text.encode('WAVEfmt '), 8);
  view.setUint32(16, 16, true);
  view.setUint16(20, 1, true);
  view.setUint16(22, numberOfChannels, true);
  view.setUint32(24, sampleRate, true);
  view.setUint32(28, sampleRate * frameBytes, true);
  view.setUint16(32, frameBytes, true);
  view.setUint16(34, 8 * BYTES_PER_SAMPLE, true);
  bytes.set(text.encode('data'), 36);
  view.setUint32(40, dataBytes, true);
  // Every computer that the window runs on keeps numbers in the order of the file.
  const frames = new Int16Array(bytes.buffer, HEADER);
  for (let channel = 0; channel < numberOfChannels; channel++) {
    const samples = buffer.getChannelData(channel);
    for (let i = 0, at = channel; i < length; i++, at += numberOfChannels) {
      const v = clamp(samples[i], -1, 1);
      frames[at] = v < 0 ? v * FULL_SCALE : v * (FULL_SCALE - 1);
    }
  }
  return bytes;
}
