// Turns a sound effect into a file of the media library.
import { zx } from '../../base/bridge';
import { redraw } from '../../base/redraw';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import type { MediaItem } from '../../model/types';
import { bufferToWav } from '../wav';
import type { SfxDef } from './list';
import { defOf, render } from './render';

/** Every call writes a new file: look for an item with this `sfxId` first. */
export async function _writeAndImport({ id, nameKey }: SfxDef, forcedId?: string): Promise<MediaItem> {
  const path = await zx.writeTemp('.wav', bufferToWav(await render(id)));
  const item = await Media.importPath(path, forcedId);
  if (!item) throw new Error(I18N.t('sfx.importFailed'));
  item.name = `🔊 ${I18N.t(nameKey)}`;
  item.sfxId = id;
  redraw('library');
  return item;
}

/** For the entries of a project being opened: their files lay among the temporary ones and may be gone. */
export const restore = async ({ id, sfxId }: Pick<MediaItem, 'id' | 'sfxId'>): Promise<MediaItem> =>
  _writeAndImport(defOf(sfxId), id);
