// The exact way to a clip's frames: its media player, sent to each frame and watched until it is there.
import { DEFAULT_FPS } from '../base/numbers';
import { END_MARGIN } from '../base/seek';
import { U } from '../base/u';
import type { Clip, MediaItem } from '../model/types';
import { Playback } from '../playback/playback';
import { state } from './state';

/** A clip and the second of its film that it must show. */
export interface Wanted {
  clip: Clip;
  media: MediaItem;
  t: number;
}

const SEEK_MS = 4000;
/** A slightly different time can wake a decoder that has stalled. */
const NUDGE = 0.002;
const METADATA_MS = 5000;
const SEEK_ANEW_MS = 8000;
/** Seconds, and the part of a source frame, by which a player may be off. */
const LEAST_TOLERANCE = 0.008;
const FRAME_PART = 0.75;

/** The run is over, or is about to be. */
export const isStopped = (): boolean => state._cancel || !state.running;

const _seekTol = ({ fps }: MediaItem): number => Math.max(LEAST_TOLERANCE, FRAME_PART / (fps || DEFAULT_FPS));

/** The clip's player, paused; null when it has none. */
export function playerOf(clip: Clip, media: MediaItem): HTMLVideoElement | null {
  const { video } = Playback._entryFor(clip, media);
  video?.pause();
  return video;
}

const offsetOf = (clip: Clip): number => Playback._elements.get(clip.id)?.off ?? 0;

/** Whether the player shows the wanted frame. */
export function _atFrame({ clip, media, t }: Wanted): boolean {
  const player = Playback._elements.get(clip.id)?.video;
  if (!player) return false;
  const target = U.clamp(t - offsetOf(clip), 0, Math.max(0, (player.duration || 0) - END_MARGIN));
  return hasPicture(player) && Math.abs(player.currentTime - target) <= _seekTol(media);
}

/** While it seeks, a player still shows the frame before. */
export const hasPicture = (player: HTMLVideoElement): boolean =>
  !player.seeking && player.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA;

/** True when the player has reached the frame. */
export async function _seekVideo({ clip, media, t }: Wanted): Promise<boolean> {
  const player = playerOf(clip, media);
  if (!player) return false;
  const target = Math.max(0, t - offsetOf(clip));
  const seek = (on: HTMLVideoElement, time: number, ms: number): Promise<boolean> =>
    U.seekTo(on, time, ms, _seekTol(media), isStopped);
  for (const time of [target, target - NUDGE]) {
    if (await seek(player, time, SEEK_MS)) return true;
    if (isStopped()) return false;
  }
  console.warn(`${media.name}: odtwarzacz milczy, otwieram go od nowa`);
  Playback._drop(clip.id);
  const fresh = playerOf(clip, media);
  return !!fresh && (await hasMetadata(fresh)) && seek(fresh, target, SEEK_ANEW_MS);
}

/** False when the file can't be read, or not in time. */
function hasMetadata(player: HTMLVideoElement): Promise<boolean> {
  return new Promise((done) => {
    if (player.readyState >= HTMLMediaElement.HAVE_METADATA) done(true);
    player.addEventListener('loadedmetadata', () => done(true));
    player.addEventListener('error', () => done(false));
    setTimeout(() => done(false), METADATA_MS);
  });
}
