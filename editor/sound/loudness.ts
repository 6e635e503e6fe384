// How loud a clip's sound is, and how much louder or softer it should be.
import type { SoundLevels } from '../../common/media-records';
import { zx } from '../base/bridge';
import { clamp } from '../base/values/numbers';
import { S } from '../model/s';
import type { Clip } from '../model/types';
import { denoiseOff } from './clip-sound';
import { isHeard } from './mix/mix-jobs';
import { _zakresKlipu, denoiseCovers, srcPathFor } from './mix/segments';

/** dB that the peaks of a normalised clip reach at most. */
const TARGET_PEAK = -1;
/** dB that its sound has on average. */
const TARGET_MEAN = -16;
/** dB; what has lower peaks is silence. */
const SILENCE = -60;
const CORRECTION = { min: -40, max: 30 };
/** Seconds. */
const SHORTEST = 0.05;

/** "loudness" evens out the average, "peak" the loudest moment. */
export type NormMode = 'loudness' | 'peak';

/** The stretch of a file that the clip is heard with; null when there is none to measure. */
export async function _analysisSource(clip: Clip): Promise<{ path: string; ss: number; t: number } | null> {
  const media = S.mediaById(clip.mediaId);
  if (!media || media.missing || !isHeard(clip) || S.isCompound(clip) || clip.freeze) return null;
  const [a, b] = _zakresKlipu(clip);
  const t = Math.max(SHORTEST, b - a);
  const { denoise, denoisePath } = clip.audio;
  const isClean = denoise && denoisePath && denoiseCovers(clip, a, b);
  if (isClean && (await zx.fileExists(denoisePath).catch(() => false)))
    return { path: denoisePath, ss: Math.max(0, a - denoiseOff(clip)), t };
  return { path: srcPathFor(clip, media), ss: a, t };
}

/** In dB; null for silence. */
export function correction({ maxVolume, meanVolume }: SoundLevels, mode: NormMode): number | null {
  if (maxVolume === null || maxVolume < SILENCE) return null;
  const toPeak = TARGET_PEAK - maxVolume;
  const isMean = mode === 'loudness' && meanVolume !== null;
  const wanted = isMean ? Math.min(TARGET_MEAN - meanVolume, toPeak) : toPeak;
  return clamp(wanted, CORRECTION.min, CORRECTION.max);
}
