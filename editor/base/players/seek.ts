// Moves a media player to a time and says whether it really got there.
import { clamp } from '../values/numbers';

type SeekablePlayer = Pick<
  HTMLMediaElement,
  'currentTime' | 'duration' | 'seeking' | 'readyState' | 'error' | 'addEventListener' | 'removeEventListener'
>;

/** The last instant of a file has no frame. */
export const END_MARGIN = 0.001;
/** About half a frame at 30 fps. */
const TOLERANCE = 0.017;
const MAX_RESEEKS = 3;
const ABORT_POLL_MS = 100;
/** `HTMLMediaElement.HAVE_CURRENT_DATA`, which tests outside a browser lack. */
const HAVE_CURRENT_DATA = 2;

/**
 * Never rejects. A "seeked" event alone proves nothing: with several seeks under way it may belong to an
 * older one, so the player's own position decides.
 */
export function seekTo(
  player: SeekablePlayer,
  time: number,
  timeoutMs = 1500,
  tolerance = TOLERANCE,
  aborted?: () => boolean,
): Promise<boolean> {
  if (!Number.isFinite(time)) return Promise.resolve(true);
  const target = clamp(time, 0, Math.max(0, (player.duration || 0) - END_MARGIN));
  const reach = tolerance > 0 ? tolerance : TOLERANCE;
  const landed = (): boolean =>
    !player.seeking &&
    player.readyState >= HAVE_CURRENT_DATA &&
    Math.abs(player.currentTime - target) <= reach;
  if (landed()) return Promise.resolve(true);
  // It has told so already, and will never seek again.
  if (player.error) return Promise.resolve(false);

  return new Promise((resolve) => {
    let reseeks = 0;
    const finish = (result: boolean): void => {
      clearTimeout(timer);
      clearInterval(abortPoll);
      player.removeEventListener('seeked', onSeeked);
      player.removeEventListener('error', onError);
      resolve(result);
    };
    const seek = (): void => {
      try {
        player.currentTime = target;
      } catch {
        finish(false);
      }
    };
    const onSeeked = (): void => {
      if (landed()) finish(true);
      else if (!player.seeking && reseeks < MAX_RESEEKS) {
        reseeks++;
        seek();
      }
    };
    const onError = (): void => finish(false);
    const timer = setTimeout(() => finish(landed()), timeoutMs);
    const abortPoll = aborted && setInterval(() => aborted() && finish(landed()), ABORT_POLL_MS);
    player.addEventListener('seeked', onSeeked);
    player.addEventListener('error', onError);
    seek();
  });
}
