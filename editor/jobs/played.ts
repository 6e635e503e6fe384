// What a clip plays, as jobs change it: which stretch of which files.
import { deepClone } from '../base/values/deep-clone';
import type { Clip, ClipAudio } from '../model/types';
import { sourceLength } from './work-files';

const files = ({ mediaId, in: from, reversed, reverse, stabilized, stab }: Clip) => ({
  mediaId,
  in: from,
  reversed,
  reverse,
  stabilized,
  stab,
});

const cleanSound = ({ denoise, denoiseMode, denoisePath, denoiseOff, denoiseLen }: ClipAudio) => ({
  denoise,
  denoiseMode,
  denoisePath,
  denoiseOff,
  denoiseLen,
});

/** As a text to compare. */
export const played = (clip: Clip): string =>
  JSON.stringify([clip.duration, clip.speed, files(clip), cleanSound(clip.audio)]);

/** Lets the clip play what its copy does, and leaves alone whatever else was changed on it meanwhile. */
export function adopt(clip: Clip, copy: Clip): void {
  Object.assign(clip, deepClone(files(copy)));
  Object.assign(clip.audio, cleanSound(copy.audio));
}

/** A clip as it was, and the copy of it that a job has changed. */
export interface Change {
  from: Clip;
  copy: Clip;
}

/** Seconds by which rounding may move an edge. */
const ROUNDING = 0.001;

const sourceOf = (clip: Clip): string =>
  JSON.stringify([clip.speed, { ...files(clip), in: 0 }, cleanSound(clip.audio)]);

/** Seconds of source; a still shows a single frame. */
const shownLength = (clip: Clip): number => (clip.freeze ? 2 * ROUNDING : sourceLength(clip));

/**
 * What the clip plays after a change of its own, or of the clip that it is a piece of. Null when it shows more than that
 * did, or something else.
 */
export function changed({ from, copy }: Change, clip: Clip): Clip | null {
  if (sourceOf(clip) !== sourceOf(from)) return null;
  const before = clip.in - from.in;
  const after = shownLength(from) - before - shownLength(clip);
  if (Math.min(before, after) < -ROUNDING) return null;
  const isTurned = !copy.reversed !== !from.reversed;
  // A frame stays the same whichever way its film runs.
  if (isTurned && clip.freeze) return clip;
  return { ...copy, duration: clip.duration, in: copy.in + (isTurned ? after : before) };
}
