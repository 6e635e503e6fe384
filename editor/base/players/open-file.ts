// Opens a file in a media player, and makes sure that a drive that doesn't answer leaves room for others.
import { zx } from '../bridge';
import { watchJumps } from './jump-time';

/** Players whose files are still asked about. */
export const waiting = new WeakSet<HTMLMediaElement>();

/** Players that have asked the browser for their file and had no answer yet. */
const opening = new Set<HTMLMediaElement>();

/** Of the browser's six connections for files, those that may wait for a silent drive. */
const MOST_OPENING = 2;

/**
 * Further players first ask over the bridge, where any number may wait, whether the drive answers. The first ones don't: on
 * a slow drive each question costs time, and the next clip would come too late.
 */
export async function openFile(player: HTMLMediaElement, url: string): Promise<void> {
  const path = new URL(url, document.baseURI).searchParams.get('p');
  if (path && opening.size >= MOST_OPENING) {
    waiting.add(player);
    await zx.fileExists(path).catch(() => {});
    if (!waiting.delete(player)) return;
  }
  opening.add(player);
  for (const news of ['loadedmetadata', 'error', 'emptied'])
    player.addEventListener(news, () => opening.delete(player), { once: true });
  watchJumps(player, url);
  player.src = url;
}
