// The film's sound, mixed for the export as the preview plays it.
import { turns } from '../../../common/turns';
import { reason, wasCancelled } from '../../base/failure';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { mixClip } from './mix-clip';
import { mixJobs, partInRange, type AudioJob } from './mix-jobs';
import { _mixSource } from './mix-source';
import { RATE } from '../rate';
import { state, type MixStats } from '../state';
import { stretchesOf, type Stretch } from './stretches';

/** Each waits more than it works: the hundreds of cuts of a long film would take minutes one by one. */
const CUT_AT_ONCE = 3;

function silence(duration: number): AudioBuffer {
  const length = Math.max(1, Math.ceil(duration * RATE));
  try {
    return new AudioBuffer({ length, numberOfChannels: 2, sampleRate: RATE });
  } catch {
    throw new Error(I18N.t('audio.mixTooLong'));
  }
}

/**
 * Mixes `duration` seconds of the timeline from `rangeStart` on. A clip that fails is left out and listed in
 * `ostatniMiks`. `onProgress` is told the share of clips that are done; what it throws ends the mix.
 */
export async function renderMix(
  duration: number,
  onProgress?: (done: number) => void,
  rangeStart = 0,
): Promise<AudioBuffer> {
  const jobs = mixJobs();
  const stats: MixStats = { klipow: jobs.length, wMiksie: 0, pominiete: [] };
  state.ostatniMiks = stats;
  const mix = silence(duration);
  const askHost = turns(CUT_AT_ONCE);
  const takeTurn = turns(navigator.hardwareConcurrency);
  let handled = 0;
  let hasEnded = false;
  /** What is still to be mixed when the user cancels would slow the window down. */
  const mixPiece = (piece: () => Promise<void>): Promise<void> =>
    takeTurn(async () => {
      if (!hasEnded) await piece();
    });

  /** The host cuts out the next sounds while those before them are being mixed. */
  const cutOut = ({ clip }: AudioJob, media: MediaItem, { a, b }: Stretch) =>
    askHost(async () => !hasEnded && _mixSource(clip, media, a, b));

  const stretches = stretchesOf(jobs, rangeStart, duration);
  const shared = new Map<Stretch, ReturnType<typeof cutOut>>();
  function sourceOf(job: AudioJob, media: MediaItem, part: Stretch): ReturnType<typeof cutOut> {
    const stretch = stretches.get(job);
    if (!stretch) return cutOut(job, media, part);
    const source = shared.get(stretch) ?? cutOut(job, media, stretch);
    shared.set(stretch, source);
    return source.catch((error: unknown) => {
      if (wasCancelled(error)) throw error;
      // The file may be damaged where only other clips play it.
      return cutOut(job, media, part);
    });
  }

  async function handle(job: AudioJob): Promise<void> {
    const media = S.mediaById(job.clip.mediaId)!;
    const part = partInRange(job, rangeStart, duration);
    if (!part) return void handled++;
    try {
      if (media.missing) throw new Error('brak pliku');
      const source = await sourceOf(job, media, part);
      if (!source) return;
      await mixClip(mix, job, part, source, mixPiece);
      stats.wMiksie++;
    } catch (error) {
      console.warn('miks audio — pominięto klip:', error);
      stats.pominiete.push({ nazwa: media.name || media.path, powod: reason(error) });
    }
    handled++;
    if (!hasEnded) onProgress?.(handled / jobs.length);
  }
  try {
    await Promise.all(jobs.map(handle));
    return mix;
  } finally {
    hasEnded = true;
  }
}
