// The exact way to a clip's frames: its media player, sent to each frame and watched until it is there.
import { DEFAULT_FPS } from '../../base/values/numbers';
import { U } from '../../base/u';
import type { MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { isOfTime, type ShownFrame, shownFrame } from '../../playback/shown-frame';
import { state } from '../state';
import type { Wanted } from './wanted';

const SEEK_MS = 4000;
const METADATA_MS = 5000;
const SEEK_ANEW_MS = 8000;
/** Seconds. A slightly different time can wake a decoder that has stalled. */
const NUDGE = 0.002;
/** Seconds. Times are rounded to µs: a frame that begins just then counts, as it does for the sequential decoder. */
const ROUNDING = 1e-5;
/** Seconds and the part of a source frame by which a player may miss its time. */
const LEAST_TOLERANCE = 0.008;
const FRAME_PART = 0.75;
/** How long the picture may come after the news that the seek has ended. */
const PICTURE_MS = 200;
const POLL_MS = 4;

/** The run is over, or is about to be. */
export const isStopped = (): boolean => state._cancel || !state.running;

const _seekTol = ({ fps }: MediaItem): number => Math.max(LEAST_TOLERANCE, FRAME_PART / (fps || DEFAULT_FPS));

/** While it seeks, a player still shows the frame before. */
export const hasPicture = (player: HTMLVideoElement): boolean =>
  !player.seeking && player.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA;

/** Whether the player shows the wanted frame. Next to it isn't enough: another frame may begin in between. */
export function _atFrame({ clip, t }: Wanted): boolean {
  const entry = Playback._elements.get(clip.id);
  const player = entry?.video;
  if (!player || !hasPicture(player)) return false;
  return Math.abs(player.currentTime - Playback.inFile(entry, player, t + ROUNDING)) < ROUNDING / 2;
}

/** The player will never show another frame: mostly its file is damaged. */
export const hasFailed = ({ clip }: Wanted): boolean => !!Playback._elements.get(clip.id)?.video?.error;

/** True when the player has reached the frame. */
export async function _seekVideo(wanted: Wanted): Promise<boolean> {
  for (const nudge of [0, NUDGE]) {
    if (await sendTo(wanted, wanted.t - nudge, SEEK_MS)) return true;
    if (isStopped()) return false;
  }
  console.warn(`${wanted.media.name}: odtwarzacz milczy, otwieram go od nowa`);
  Playback._drop(wanted.clip.id);
  return sendTo(wanted, wanted.t, SEEK_ANEW_MS);
}

async function sendTo({ clip, media }: Wanted, second: number, limit: number): Promise<boolean> {
  const entry = Playback._entryFor(clip, media);
  const player = entry.video;
  if (!player || !(await hasMetadata(player)) || isStopped()) return false;
  const target = Playback.inFile(entry, player, second + ROUNDING);
  const before = shownFrame(player, media.fps);
  // Otherwise a player that stands on the frame beside would be left there.
  player.currentTime = target;
  if (!(await U.seekTo(player, target, limit, _seekTol(media), isStopped))) return false;
  await pictureArrives(player, target, before, media.fps);
  return true;
}

/** False when the file can't be read, or not in time. */
async function hasMetadata(player: HTMLVideoElement): Promise<boolean> {
  const began = performance.now();
  while (player.readyState < HTMLMediaElement.HAVE_METADATA) {
    if (player.error || isStopped() || performance.now() - began > METADATA_MS) return false;
    await pause();
  }
  return true;
}

const pause = (): Promise<void> => new Promise((done) => setTimeout(done, POLL_MS));

/** The player may still show the frame `before` when the seek has ended. */
async function pictureArrives(
  player: HTMLVideoElement,
  second: number,
  before: ShownFrame | null,
  fps: number,
): Promise<void> {
  const began = performance.now();
  // Some files that can't be played have sound only.
  while (player.videoWidth && performance.now() - began < PICTURE_MS) {
    const shown = shownFrame(player, fps);
    if (isOfTime(shown, second) || (shown && before && shown.begin !== before.begin)) return;
    await pause();
  }
}
