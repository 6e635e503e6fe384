// Which stretch of which file a clip's sound comes from, and whether its file without noise holds it.
import { reversedFile, stabilisedFile } from '../../model/clips/clip-span';
import type { Clip, MediaItem } from '../../model/types';
import { denoiseOff } from '../clip-sound';

/** Seconds; with bounds in whole ones a job that is repeated finds its segment in the host's cache. */
const SEG_KROK = 1;
/** Seconds around a segment without noise, so that a slight trim needs no new one. */
export const DN_ZAPAS = 3;
/** Seconds around a segment for the film's mix. */
export const MIX_ZAPAS = 0.5;

const TOLERANCE = 0.01;

/** The file that the clip plays, for all work on its sound. */
export const srcPathFor = (clip: Clip, media: MediaItem): string =>
  stabilisedFile(clip)?.path || reversedFile(clip)?.path || media.path;

/** From and to which second of that file the clip plays. */
export function _zakresKlipu({ in: from, duration, speed }: Clip): [a: number, b: number] {
  const a = Math.max(0, from);
  return [a, a + Math.max(0, duration) * (speed || 1)];
}

/** The segment that holds the stretch with `margin` seconds on both sides. */
export function _zakres(a: number, b: number, margin: number): { ss: number; t: number } {
  const ss = Math.max(0, Math.floor((a - margin) / SEG_KROK) * SEG_KROK);
  const end = Math.ceil((b + margin) / SEG_KROK) * SEG_KROK;
  return { ss, t: Math.max(SEG_KROK, end - ss) };
}

/** Whether the clip's file without noise holds the stretch; one without a length reaches to the source's end. */
export function denoiseCovers(clip: Clip, a: number, b: number): boolean {
  const { denoisePath, denoiseLen } = clip.audio;
  const from = denoiseOff(clip);
  return !!denoisePath && a >= from - TOLERANCE && (!denoiseLen || b <= from + denoiseLen + TOLERANCE);
}
