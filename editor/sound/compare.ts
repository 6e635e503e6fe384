// Lets the user hear a few seconds of a clip's sound with and without its noise, apart from the film.
import { listen } from '../base/players/listen';
import { releasePlayer } from '../base/players/release-player';
import { U } from '../base/u';
import { clamp } from '../base/values/numbers';
import { I18N } from '../i18n/i18n';

const LENGTH_MS = 8000;
/** Seconds that are left to play when the start lies past the end. */
const SHORTEST = 0.1;

let playing: { key: string; player: HTMLAudioElement } | null = null;

function stop(): void {
  if (playing) releasePlayer(playing.player);
  playing = null;
}

/** Plays the file from second `start`. A second call for the same sound stops it, one for another takes its place. */
export function playCompare(path: string, start: number, label: string): void {
  const key = `${path}|${label}`;
  const isSame = playing?.key === key && !playing.player.ended;
  stop();
  if (isSame) return;
  const failure = I18N.t('folders.cannotPlayFile');
  const player = listen(U.toFileURL(path), () => playing?.player, stop, failure);
  player.addEventListener('loadedmetadata', () => {
    player.currentTime = clamp(start, 0, Math.max(0, player.duration - SHORTEST));
  });
  playing = { key, player };
  U.toast(I18N.t('audio.playCompare', { label }));
  setTimeout(() => playing?.player === player && stop(), LENGTH_MS);
}
