// How loud a clip is at each moment of the film's mix.
import type { Clip } from '../../model/types';
import { fadeMul, gainFor } from '../clip-sound';
import { RATE } from '../rate';
import type { Stereo } from './segment-file';

/** At second `at` of the mix a clip has this level, and from there it goes in a straight line to the next. */
interface LevelChange {
  at: number;
  level: number;
}

/** Where a fade-out ends, 80 dB below full scale. */
const FADED = 0.0001;
/** Lines between the two fades: a sound that still fades in while it fades out follows a curve. */
const LINES = 16;

/**
 * For a clip that is heard between two seconds of the mix, and at the first of them is `age` seconds old. Its
 * fade-out ends there, even when the clip itself goes on.
 */
export function levelChanges(clip: Clip, age: number, from: number, to: number): LevelChange[] {
  const { fadeIn = 0, fadeOut = 0 } = clip.audio;
  const start = from - age;
  const levelAt = (time: number): number => gainFor(clip) * fadeMul(clip, time - start);
  const risen = start + fadeIn;
  const falls = start + clip.duration - fadeOut;
  const bends = Array.from({ length: LINES + 1 }, (_, i) => risen + ((falls - risen) * i) / LINES);
  const between = bends.filter((time) => from < time && time < to).toSorted((a, b) => a - b);
  return [
    { at: 0, level: levelAt(from) },
    ...[from, ...between].map((at) => ({ at, level: levelAt(at) })),
    { at: to, level: fadeOut > 0 && falls < to ? FADED : levelAt(to) },
  ];
}

/** Adds a sound from frame `start` of the mix on. */
export function addSound(mix: AudioBuffer, start: number, sound: Stereo, changes: LevelChange[]): void {
  const end = start + sound[0].length;
  for (const [i, { at, level }] of changes.entries()) {
    const next = changes[i + 1] ?? { at: Infinity, level };
    const step = (next.level - level) / (next.at - at) / RATE;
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
