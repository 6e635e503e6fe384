// Plays a sound by itself, apart from the film.
import { U } from '../u';

let stopLast = (): void => {};

/** Two sounds at once can't be judged: the one started before stops, wherever in the window that was. */
export function soundStarts(stop: () => void): void {
  if (stopLast !== stop) stopLast();
  stopLast = stop;
}

/** Plays a file. `current` is the player that its place in the window uses now, and `stop` ends that. */
export function listen(
  url: string,
  current: () => HTMLAudioElement | null | undefined,
  stop: () => void,
  failure: string,
): HTMLAudioElement {
  soundStarts(stop);
  const player = new Audio(url);
  const end = (notice?: string): void => {
    if (current() !== player) return;
    stop();
    if (notice) U.toast(notice, true);
  };
  player.addEventListener('ended', () => end());
  player.addEventListener('error', () => end(failure));
  // Also reached by `pause` before the start, when another sound has taken over.
  player.play().catch(() => end(failure));
  return player;
}
