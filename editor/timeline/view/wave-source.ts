// How loud a clip is at each moment, read from the peaks of what it plays.
import { redraw } from '../../base/redraw';
import { Media } from '../../media/media';
import { mediaSecond } from '../../model/clips/clip-span';
import { isCompound, mediaById } from '../../model/clips/clips';
import type { Clip, MediaItem, TimelineTrack } from '../../model/types';
import { denoiseOff } from '../../sound/clip-sound';
import { isHeard } from '../../sound/mix/mix-jobs';

interface WaveSource {
  /** 0..1 */
  peaks: ArrayLike<number>;
  /** Peaks per second. */
  rate: number;
  /** The peaks are those of the clip's file without noise. */
  denoised: boolean;
}

/** The loudest moment of the `length` seconds from a source second of the clip on. */
export type Amplitude = (time: number, length?: number) => number;

const DEFAULT_RATE = 100;
const MAX_FAILURES = 3;

const loads = new WeakMap<MediaItem, { pending: boolean; failures: number }>();

/** Loads the item's peaks unless they are there, on their way, or cannot be had. */
export async function _ensureWave(media: MediaItem | undefined): Promise<void> {
  if (!media || media.waveform) return;
  const load = loads.get(media) ?? { pending: false, failures: 0 };
  if (load.pending || load.failures >= MAX_FAILURES) return;
  loads.set(media, load);
  load.pending = true;
  try {
    await Media.loadWaveform(media);
  } catch (error) {
    console.warn('waveform:', error);
  }
  load.pending = false;
  if (media.waveform) redraw('timeline');
  else load.failures++;
}

async function loadDenoised(path: string): Promise<void> {
  try {
    if (await Media.loadPathWave(path)) redraw('timeline');
  } catch {
    // The wave of the sound with its noise stays.
  }
}

export function _waveSrc(clip: Clip, media: MediaItem | undefined): WaveSource | null {
  const { denoise, denoisePath } = clip.audio;
  if (denoise && denoisePath) {
    const wave = Media.pathWave(denoisePath);
    if (wave) return { peaks: wave.waveform, rate: wave.rate, denoised: true };
    void loadDenoised(denoisePath);
  }
  if (!media?.waveform) return null;
  return { peaks: media.waveform, rate: media.waveformRate ?? DEFAULT_RATE, denoised: false };
}

/**
 * The highest peak within `length` seconds, at least the one at `time`. That counts like the clip's `in`: in the file
 * that the clip plays, which may be a working file.
 */
export function _waveVal(
  clip: Clip,
  { peaks, rate, denoised }: WaveSource,
  time: number,
  length = 0,
): number {
  const placeOf = (played: number): number =>
    (denoised ? played - denoiseOff(clip) : mediaSecond(clip, played)) * rate;
  // In a reversed clip the later one comes first.
  const [begin, end] = [placeOf(time), placeOf(time + length)].sort((a, b) => a - b);
  const first = Math.floor(begin);
  let highest = peaks[first] ?? 0;
  for (let i = first + 1; i < end; i++) highest = Math.max(highest, peaks[i] ?? 0);
  return highest;
}

/** The clips inside a compound clip that are heard in its mix. */
function _compoundWaveParts(compound: Clip): { child: Clip; media: MediaItem }[] {
  return (compound.children ?? []).flatMap((child) => {
    const media = mediaById(child.mediaId);
    return media && isHeard(child) && !child.freeze && !isCompound(child) ? [{ child, media }] : [];
  });
}

/** The mixed loudness of the clips inside; the time is the compound's own. */
export function _compoundWaveFn(compound: Clip): Amplitude {
  const parts = _compoundWaveParts(compound).flatMap(({ child, media }) => {
    const source = _waveSrc(child, media);
    if (!source) void _ensureWave(media);
    return source ? [{ child, source }] : [];
  });
  return (time, length = 0) => {
    let energy = 0;
    for (const { child, source } of parts) {
      const played = Math.max(0, time - child.start);
      const left = child.duration - played;
      const heard = Math.min(left, time + length - child.start - played);
      if (heard < 0 || left <= 0) continue;
      const { gain, fadeIn, fadeOut } = child.audio;
      const speed = child.speed || 1;
      let loudness = _waveVal(child, source, child.in + played * speed, heard * speed);
      loudness *= child.volume * gain;
      if (played < fadeIn) loudness *= played / fadeIn;
      if (left < fadeOut) loudness *= left / fadeOut;
      energy += loudness ** 2;
    }
    return Math.sqrt(energy);
  };
}

/** The lists of peaks that the clip's wave is drawn from as long as no others are loaded. */
export const wavePeaks = (clip: Clip, media: MediaItem | undefined): (WaveSource['peaks'] | undefined)[] =>
  isCompound(clip)
    ? _compoundWaveParts(clip).map(({ child, media }) => _waveSrc(child, media)?.peaks)
    : [_waveSrc(clip, media)?.peaks];

/** How a block shows the clip's sound: over its whole height, as a strip below the picture, or not at all. */
export function waveLook(
  clip: Clip,
  track: TimelineTrack,
  media: MediaItem | undefined,
): 'full' | 'strip' | null {
  if (isCompound(clip)) return _compoundWaveParts(clip).length > 0 ? 'strip' : null;
  if (!media || clip.freeze) return null;
  if (media.type === 'video') {
    return track.type === 'audio' || (media.hasAudio && !clip.detached) ? 'strip' : null;
  }
  return media.type === 'audio' || track.type === 'audio' ? 'full' : null;
}
