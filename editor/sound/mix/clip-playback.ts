// What the film's mix takes out of a clip's sound file: at the clip's speed, and without clicks at its cuts.
import { RATE } from '../rate';
import type { SegmentFile, Stereo } from './segment-file';
import { speedChange } from './speed';

/** A clip's sound in frames of the mix. */
interface ClipPlayback {
  from: number;
  to: number;
  read(from: number, to: number): Promise<Stereo>;
}

/**
 * Frames over which a clip gives way to the next, because a cut in the middle of a wave clicks. The pieces of a cut
 * clip add up to what it was before.
 */
const JOINT = 0.003 * RATE;

/** Times half-way between two frames must not fall now on one and now on the other. */
const toFrame = (place: number): number => Math.round(place - 0.001);

/** Plays what lies between the frames `a` and `b` of the file, from frame `start` of the mix on; all may be fractions. */
export function playClip(
  file: SegmentFile,
  a: number,
  b: number,
  start: number,
  speed: number,
): ClipPlayback {
  const first = toFrame(start);
  const end = toFrame(start + (b - a) / speed);
  // Where the recording itself begins or ends there is nothing to give way to, and loops join exactly.
  const comesUp = a >= JOINT * speed;
  const dies = file.frames - b >= JOINT * speed;
  const placeOf = (frame: number): number => a + (frame - start) * speed;
  const change = speed === 1 ? null : speedChange(speed);

  async function load(from: number, to: number): Promise<Stereo> {
    const place = placeOf(from);
    if (!change) return file.read(toFrame(place), toFrame(place) + to - from);
    const lowest = Math.floor(place) - change.reach;
    const sound = await file.read(lowest, Math.ceil(placeOf(to)) + change.reach);
    return change.play(sound, place - lowest, to - from);
  }

  async function read(from: number, to: number): Promise<Stereo> {
    const sound = await load(from, to);
    for (const samples of sound) {
      if (comesUp)
        for (let i = from; i < Math.min(first, to); i++) samples[i - from] *= (i + 0.5 - first) / JOINT + 1;
      if (dies)
        for (let i = Math.max(from, end - JOINT); i < to; i++) samples[i - from] *= (end - i - 0.5) / JOINT;
    }
    return sound;
  }
  return { from: comesUp ? Math.max(0, first - JOINT) : first, to: end, read };
}
