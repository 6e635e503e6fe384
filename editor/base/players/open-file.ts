// Opens a file in a media player once its drive answers.
import { zx } from '../bridge';

/** Players whose files are still asked about. */
export const waiting = new WeakSet<HTMLMediaElement>();

/**
 * The browser has six connections for files: those that wait for a drive that doesn't answer would be missing to the
 * files of all others. Over the bridge any number may wait.
 */
export async function openFile(player: HTMLMediaElement, url: string): Promise<void> {
  waiting.add(player);
  const path = new URL(url, document.baseURI).searchParams.get('p');
  if (path) await zx.fileExists(path).catch(() => {});
  if (waiting.delete(player)) player.src = url;
}
