// Converts films that the window opens, but in which it can't jump: some decoders fail on frames whose neighbours are missing.
import { zx } from '../base/bridge';
import { U } from '../base/u';
import type { MediaItem } from '../model/types';
import { convertFile } from './conversion';
import { state } from './state';
import { atOnce } from './turns';

/** A copy that fails as well isn't made again. */
const tried = new WeakSet<MediaItem>();

/** True once the film plays a copy. */
export async function convertBroken(item: MediaItem): Promise<boolean> {
  if (item.playPath || tried.has(item)) return false;
  tried.add(item);
  const info = await zx.probe(item.path);
  const outcome = info && (await convertFile(item, info, false, { tell: U.toast, turn: atOnce }));
  if (outcome !== 'done') return false;
  for (const k of state._klipMin.keys()) if (k.startsWith(`${item.id}|`)) state._klipMin.delete(k);
  return true;
}
