// Plays a sound file by itself, apart from the film.
import { U } from './u';

/** `stop` answers whether the player was still in use: only then is its failure worth a notice. */
export function listen(
  url: string,
  stop: (player: HTMLAudioElement) => boolean,
  failure: string,
): HTMLAudioElement {
  const player = new Audio(url);
  const fail = (): void => {
    if (stop(player)) U.toast(failure, true);
  };
  player.addEventListener('ended', () => stop(player));
  player.addEventListener('error', fail);
  // Also reached by `pause` before the start, when another sound has taken over.
  player.play().catch(fail);
  return player;
}
