// A microphone for tests: it hears a tone that they make louder and softer.
import { vi } from 'vitest';

export interface Microphone {
  /** Of full scale. */
  loudness: number;
  /** While it is suspended, the microphone sleeps. */
  ctx: AudioContext;
  /** What was asked for, the latest last. */
  asked: MediaTrackConstraints[];
  /** The streams that were opened. */
  streams: MediaStream[];
  /** How many of them are still open. */
  open(): number;
}

/** Takes the place of the computer's own. */
export function plugIn(): Microphone {
  const ctx = new AudioContext();
  const tone = new OscillatorNode(ctx, { frequency: 200 });
  const gain = new GainNode(ctx, { gain: 0 });
  tone.connect(gain);
  tone.start();
  const microphone: Microphone = {
    get loudness() {
      return gain.gain.value;
    },
    set loudness(value) {
      gain.gain.value = value;
    },
    ctx,
    asked: [],
    streams: [],
    open: () => microphone.streams.filter((stream) => stream.active).length,
  };
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockImplementation(async (wish) => {
    microphone.asked.push(wish!.audio as MediaTrackConstraints);
    const destination = ctx.createMediaStreamDestination();
    gain.connect(destination);
    microphone.streams.push(destination.stream);
    return destination.stream;
  });
  return microphone;
}
