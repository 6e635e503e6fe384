// What a clip plays, as jobs change it: which stretch of which files.
import type { Clip, ClipAudio } from '../model/types';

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
  Object.assign(clip, files(copy));
  Object.assign(clip.audio, cleanSound(copy.audio));
}
