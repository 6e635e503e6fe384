// Which stretches of the sources' sound the film's mix needs. Clips that begin close together in a file share one.
import { S } from '../../model/s';
import { mixJobs, partInRange, type AudioJob } from './mix-jobs';
import { _zakres, MIX_ZAPAS, srcPathFor } from './segments';

/** Seconds of a clip's source. */
export interface Stretch {
  a: number;
  b: number;
}

/**
 * Clips that begin in the same so many seconds of a file share a stretch: ffmpeg reads them as quickly as it starts.
 * Not more, because a recording's clock may differ a little from its samples' rate, and after an hour they are a tenth
 * of a second apart.
 */
const SHARED = 300;

/** For each clip that is heard in the `length` seconds from `rangeStart` on and keeps its noise. */
export function stretchesOf(jobs: AudioJob[], rangeStart: number, length: number): Map<AudioJob, Stretch> {
  const stretches = new Map<string, Stretch>();
  const byJob = new Map<AudioJob, Stretch>();
  for (const job of jobs) {
    const part = partInRange(job, rangeStart, length);
    const media = S.mediaById(job.clip.mediaId)!;
    if (!part || media.missing || job.clip.audio.denoise) continue;
    const key = `${Math.floor(part.a / SHARED)} ${srcPathFor(job.clip, media)}`;
    const stretch = stretches.get(key) ?? { a: part.a, b: part.b };
    stretch.a = Math.min(stretch.a, part.a);
    stretch.b = Math.max(stretch.b, part.b);
    stretches.set(key, stretch);
    byJob.set(job, stretch);
  }
  return byJob;
}

/** Seconds of sound that the host stores for the mix of this part of the timeline. */
export function storedSeconds(rangeStart: number, length: number): number {
  const stretches = new Set(stretchesOf(mixJobs(), rangeStart, length).values());
  return [...stretches].reduce((sum, { a, b }) => sum + _zakres(a, b, MIX_ZAPAS).t, 0);
}
