// Puts a player on one frame of its film, and waits until that is its picture.
import { seekTo } from './seek';
import { isOfTime, type ShownFrame, shownFrame } from './shown-frame';

/** How long the picture may come after the news that the seek has ended. */
const PICTURE_MS = 200;
/** On a busy machine a player may need so long to get there, and for its first picture. */
const LONGEST_MS = 8000;
const POLL_MS = 4;

interface Options {
  /** The film's. */
  fps?: number;
  /** Milliseconds to get there. */
  limit?: number;
  /** Seconds by which the player may miss the time. */
  tolerance?: number;
  isStopped?(): boolean;
}

/** False when the player doesn't get there. */
export async function showAt(
  player: HTMLVideoElement,
  second: number,
  { fps, limit = LONGEST_MS, tolerance, isStopped = () => false }: Options = {},
): Promise<boolean> {
  const before = shownFrame(player, fps);
  // Otherwise a player that stands on the frame beside would be left there.
  player.currentTime = second;
  if (!(await seekTo(player, second, limit, tolerance, isStopped))) return false;
  await pictureArrives(player, second, before, fps, isStopped);
  return true;
}

const pause = (): Promise<void> => new Promise((done) => setTimeout(done, POLL_MS));

/** The player may still show the frame `before` when the seek has ended. */
async function pictureArrives(
  player: HTMLVideoElement,
  second: number,
  before: ShownFrame | null,
  fps: number | undefined,
  isStopped: () => boolean,
): Promise<void> {
  const began = performance.now();
  // Some files that can't be played have sound only.
  while (player.videoWidth && !player.error && !isStopped()) {
    const shown = shownFrame(player, fps);
    if (isOfTime(shown, second) || (shown && before && shown.begin !== before.begin)) return;
    if (performance.now() - began > (shown ? PICTURE_MS : LONGEST_MS)) return;
    await pause();
  }
}
