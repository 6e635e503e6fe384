// Sends a clip's player to exactly one frame, and waits until that is its picture.
import { hasMetadata } from '../base/players/film-player';
import { showAt } from '../base/players/show-at';
import { isOfTime, shownFrame } from '../base/players/shown-frame';
import { DEFAULT_FPS } from '../base/values/numbers';
import type { MediaItem } from '../model/types';
import { cutsOutPeople } from '../preview/clip/opaque';
import { stages } from '../preview/kinds';
import { inFile } from './frames';
import { _entryFor } from './players';
import { state } from './state';
import type { Wanted } from './wanted';

const METADATA_MS = 5000;
/** Seconds. Times are rounded to µs: a frame that begins just then counts, as it does for the sequential decoder. */
export const ROUNDING = 1e-5;
/** Seconds and the part of a source frame by which a player may miss its time. */
const LEAST_TOLERANCE = 0.008;
const FRAME_PART = 0.75;

const _seekTol = ({ fps }: MediaItem): number => Math.max(LEAST_TOLERANCE, FRAME_PART / (fps || DEFAULT_FPS));

/** Whether exactly this frame is the player's picture. */
export function showsFrame({ clip, media, t }: Wanted): boolean {
  const entry = _entryFor(clip, media);
  const player = entry.video;
  return (
    !!player &&
    !player.seeking &&
    isOfTime(shownFrame(player, media.fps), inFile(entry, player, t + ROUNDING))
  );
}

/** True when the player has reached the frame of a source second, within `limit` ms. */
export async function sendTo(
  { clip, media }: Wanted,
  second: number,
  limit: number,
  isStopped = (): boolean => false,
): Promise<boolean> {
  const entry = _entryFor(clip, media);
  const player = entry.video;
  if (!player || !(await hasMetadata(player, METADATA_MS, isStopped)) || isStopped()) return false;
  return showAt(player, inFile(entry, player, second + ROUNDING), {
    fps: media.fps,
    limit,
    tolerance: _seekTol(media),
    isStopped,
  });
}

/** Waits until the people in the player's picture are cut out, if they are to be. */
export async function cutOut({ clip, t }: Wanted): Promise<void> {
  const player = cutsOutPeople(clip) && state._elements.get(clip.id)?.video;
  if (player)
    await stages.people.prepare?.(clip, player, player.videoWidth, player.videoHeight, t).catch(() => {});
}
