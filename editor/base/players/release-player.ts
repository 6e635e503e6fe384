// Frees what a media player holds of its file.
import { waiting } from './open-file';

/** Decoders and memory are given back at once, not only when the player itself is collected. */
export function releasePlayer(player: HTMLMediaElement): void {
  waiting.delete(player);
  player.pause();
  // An empty source would be the address of this page.
  player.removeAttribute('src');
  player.load();
}
