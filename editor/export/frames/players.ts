// The exact way to a clip's frames: its media player, sent to each frame and watched until it is there.
import { Playback } from '../../playback/playback';
import { ROUNDING, sendTo } from '../../playback/send-to';
import type { Wanted } from '../../playback/wanted';
import { state } from '../state';

const SEEK_MS = 4000;
const SEEK_ANEW_MS = 8000;
/** Seconds. A slightly different time can wake a decoder that has stalled. */
const NUDGE = 0.002;

/** The run is over, or is about to be. */
export const isStopped = (): boolean => state._cancel || !state.running;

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
    if (await sendTo(wanted, wanted.t - nudge, SEEK_MS, isStopped)) return true;
    if (isStopped()) return false;
  }
  console.warn(`${wanted.media.name}: odtwarzacz milczy, otwieram go od nowa`);
  Playback._drop(wanted.clip.id);
  return sendTo(wanted, wanted.t, SEEK_ANEW_MS, isStopped);
}
