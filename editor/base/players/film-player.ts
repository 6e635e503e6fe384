// Players that know their film: its length, and the size of its pictures.
import { I18N } from '../../i18n/i18n';
import { releasePlayer } from './release-player';

const LIMIT_MS = 15_000;
const POLL_MS = 4;

/** False when the file can't be read, or not within `limit` ms, and when nobody waits for it any more. */
export async function hasMetadata(
  player: HTMLMediaElement,
  limit: number,
  isStopped = (): boolean => false,
): Promise<boolean> {
  const began = performance.now();
  while (player.readyState < HTMLMediaElement.HAVE_METADATA) {
    if (player.error || isStopped() || performance.now() - began > limit) return false;
    await new Promise((later) => setTimeout(later, POLL_MS));
  }
  return true;
}

/** A silent player apart from the preview's, which shows the playhead. Whoever gets it releases it. */
export async function filmPlayer(url: string): Promise<HTMLVideoElement> {
  const player = Object.assign(document.createElement('video'), { muted: true, preload: 'auto', src: url });
  if (await hasMetadata(player, LIMIT_MS)) return player;
  releasePlayer(player);
  throw new Error(I18N.t('tracking.noVideoElement'));
}
