// The stretch of a clip's file in which shared sounds are looked for, and its samples.
import type { Bytes } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import type { TextKey } from '../../i18n/i18n';
import { hasSound } from '../../media/kinds';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { denoiseOff } from '../../sound/clip-sound';
import { denoiseCovers, srcPathFor } from '../../sound/mix/segments';
import { beside } from './beside';
import { RATE, type ClipSound } from './match';

/** Seconds before the clip's beginning: the clap may have been cut off. */
const PRZED_S = 60;
/** The most seconds from the clip's beginning on. */
const MAX_S = 300;
const SHORTEST = 0.5;

/** Why a clip can't take part. */
export const POWODY = {
  brak: 'sync.whyMissing',
  cisza: 'sync.whyNoAudio',
  zlozony: 'sync.whyCompound',
  stop: 'sync.whyFreeze',
  predkosc: 'sync.whySpeed',
  krotki: 'sync.whyShort',
  tenSam: 'sync.whySameFile',
} satisfies Record<string, TextKey>;

export type Reason = keyof typeof POWODY;

export interface SourceWindow {
  path: string;
  /** From and to which second of what the clip plays. */
  w0: number;
  w1: number;
  media: MediaItem;
  /** The second at which the file begins. */
  off: number;
}

/** The source of the clip's sound, or the reason why it can't take part. */
export function _zrodlo(clip: Clip): SourceWindow | { powod: Reason } {
  const media = S.mediaById(clip.mediaId);
  if (!media || media.missing) return { powod: 'brak' };
  if (!hasSound(media)) return { powod: 'cisza' };
  if (S.isCompound(clip)) return { powod: 'zlozony' };
  if (clip.freeze) return { powod: 'stop' };
  if ((clip.speed || 1) !== 1) return { powod: 'predkosc' };
  const from = Math.max(0, clip.in);
  const w0 = Math.max(0, from - PRZED_S);
  const w1 = Math.min(from + Math.min(clip.duration, MAX_S), media.duration || Infinity);
  if (w1 - w0 <= SHORTEST) return { powod: 'krotki' };
  const { denoise, denoisePath } = clip.audio;
  if (denoise && denoisePath && denoiseCovers(clip, w0, w1))
    return { path: denoisePath, w0, w1, media, off: denoiseOff(clip) };
  return { path: srcPathFor(clip, media), w0, w1, media, off: 0 };
}

/** Floats need memory that begins at a multiple of their size, which bytes from elsewhere may not have. */
function samplesOf(bytes: Bytes): Float32Array {
  const whole = bytes.length - (bytes.length % Float32Array.BYTES_PER_ELEMENT);
  return new Float32Array(new Uint8Array(bytes.subarray(0, whole)).buffer);
}

/** Null when the file gives none. */
export async function _dzwiek({ path, w0, w1, off }: SourceWindow): Promise<ClipSound | null> {
  const bytes = await zx.audioPcm(path, { ss: w0 - off, t: w1 - w0, rate: RATE });
  if (!bytes?.length) return null;
  const pcm = samplesOf(bytes);
  return { pcm, kr: await beside('onsets', pcm, RATE) };
}
