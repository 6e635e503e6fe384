// The sound of rooms, made from noise that dies away and grows darker.
import { _rng } from './random';

/** Seconds, and the highest frequencies at the beginning and at the end. */
const REVERB = {
  room: { dur: 0.5, fcStart: 10000, fcEnd: 6000 },
  hall: { dur: 1.8, fcStart: 9000, fcEnd: 2500 },
  cathedral: { dur: 4.5, fcStart: 8000, fcEnd: 1500 },
};

export type Room = keyof typeof REVERB;

/** About 60 dB from beginning to end. */
const DECAY = 6.9;

const _irCache = new Map<string, AudioBuffer>();

/** What a room answers to a click, the same in every film. */
export function _impulse({ sampleRate }: BaseAudioContext, room: Room): AudioBuffer {
  const key = `${sampleRate}|${room}`;
  const response = _irCache.get(key) ?? generate(sampleRate, room);
  _irCache.set(key, response);
  return response;
}

function generate(sampleRate: number, room: Room): AudioBuffer {
  const { dur, fcStart, fcEnd } = REVERB[room];
  const length = Math.round(dur * sampleRate);
  const response = new AudioBuffer({ length, numberOfChannels: 2, sampleRate });
  const random = _rng(0x9e3779b1);
  for (const channel of [0, 1]) {
    const samples = response.getChannelData(channel);
    let sound = 0;
    for (let i = 0; i < length; i++) {
      const t = i / length;
      const noise = 2 * random() - 1;
      const cutoff = fcStart + (fcEnd - fcStart) * t;
      sound += (1 - Math.exp((-2 * Math.PI * cutoff) / sampleRate)) * (noise - sound);
      samples[i] = sound * Math.exp(-DECAY * t);
    }
  }
  return response;
}
