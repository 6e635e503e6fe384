// How loud a clip is at each moment of the film's mix.
import type { Clip } from '../../model/types';
import { fadeMul, gainFor } from '../clip-sound';
import { RATE } from '../rate';
import type { Stereo } from './segment-file';

/** From `at` on, in seconds of the mix, a clip has this level; one that glides was reached in a straight line. */
interface LevelChange {
  at: number;
  level: number;
  glides: boolean;
}

/** Where a fade-out ends, 80 dB below full scale. */
const FADED = 0.0001;

/**
 * For a clip that is heard between two seconds of the mix, and at the first of them is `age` seconds old. Its
 * fade-out ends there, even when the clip itself goes on.
 */
export function levelChanges(clip: Clip, age: number, from: number, to: number): LevelChange[] {
  const { fadeIn = 0, fadeOut = 0 } = clip.audio;
  const full = gainFor(clip);
  const levelAt = (time: number): number => full * fadeMul(clip, age + time - from);
  const changes = [0, from].map((at) => ({ at, level: levelAt(from), glides: false }));
  if (fadeIn > age) {
    const end = Math.min(to, from + fadeIn - age);
    changes.push({ at: end, level: end < to ? full : levelAt(to), glides: true });
  }
  const falls = Math.max(from, from + clip.duration - fadeOut - age);
  if (fadeOut > 0 && falls < to)
    changes.push({ at: falls, level: levelAt(falls), glides: false }, { at: to, level: FADED, glides: true });
  return changes.sort((a, b) => a.at - b.at);
}

/** Adds a sound from frame `start` of the mix on. */
export function addSound(mix: AudioBuffer, start: number, sound: Stereo, changes: LevelChange[]): void {
  const end = start + sound[0].length;
  for (const [i, { at, level }] of changes.entries()) {
    const next = changes[i + 1] ?? { at: Infinity, glides: false };
    const step = next.glides ? (next.level - level) / (next.at - at) / RATE : 0;
    const from = Math.max(start, Math.ceil(at * RATE));
    const to = Math.min(end, Math.ceil(next.at * RATE));
    if (to <= from) continue;
    const first = level + step * (from - at * RATE);
    for (const [side, samples] of sound.entries()) {
      const mixed = mix.getChannelData(side).subarray(from, to);
      const added = samples.subarray(from - start);
      for (let n = 0; n < mixed.length; n++) mixed[n] += added[n] * (first + step * n);
    }
  }
}
