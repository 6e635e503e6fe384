// Converts films that the window opens, but in which it can't jump: some decoders fail on frames whose neighbours are missing.
import { zx } from '../base/bridge';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import type { MediaItem } from '../model/types';
import { convertFile } from './conversion';
import { state } from './state';
import { atOnce } from './turns';

/** The preview doesn't begin again with a copy that failed, or that the user has cancelled. */
const tried = new WeakSet<MediaItem>();
const running = new WeakMap<MediaItem, Promise<boolean>>();

/** True once the film plays a copy. `again` is for those who can't do without. */
export async function convertBroken(item: MediaItem, again = false): Promise<boolean> {
  const known = running.get(item);
  if (known) return known;
  // A copy that fails as well isn't made again.
  if (item.playPath || (tried.has(item) && !again)) return false;
  tried.add(item);
  const copy = convert(item).finally(() => running.delete(item));
  running.set(item, copy);
  return copy;
}

async function convert(item: MediaItem): Promise<boolean> {
  const [key] = await zx.fileKeys([item.path]);
  if (item._key && item._key !== key) {
    for (const listener of state.onBroken) listener();
    return false;
  }
  const info = await zx.probe(item.path);
  const why = I18N.t('media.transcodeBroken', { name: item.name });
  const outcome = info && (await convertFile(item, info, false, { tell: U.toast, turn: atOnce, why }));
  return outcome === 'done';
}
