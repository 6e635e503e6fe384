// Adds items to a list from picture files that the user picks.
import { zx } from '../../../base/bridge';
import { redraw } from '../../../base/redraw';
import { U } from '../../../base/u';
import { deepClone } from '../../../base/values/deep-clone';
import { fileName } from '../../../base/values/paths';
import { I18N } from '../../../i18n/i18n';
import { Media } from '../../../media/media';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { watchCuts } from '../../../timeline/placing/pieces';
import { resolve } from '../../clip/resolve';
import type { Param } from '../subject';
import { write } from '../subject';
import { itemsOf, newItem } from './items';

/** Its id in the library; null for a file that is no picture. */
export async function importPicture(path: string): Promise<string | null> {
  const item = await Media.entryOf(path).catch(() => null);
  if (item?.type === 'image' && !item.missing) return item.id;
  U.toast(I18N.t('pwidget.notImage', { name: fileName(path) }), true);
  return null;
}

async function bringInPictures(): Promise<string[]> {
  const pictures: string[] = [];
  for (const path of await zx.openMedia()) {
    const id = await importPicture(path);
    if (id) pictures.push(id);
  }
  return pictures;
}

/** The library's ids of the pictures among the files that the user picks, once the film may be changed. */
export const pickPictures = async (): Promise<string[]> => (await Media.beforeEdit(bringInPictures())) ?? [];

/** Each like the last item, with a picture of its own. Those beyond the list's limit are left out. */
export async function _zPlikow(widget: Clip, p: Param<'list'>): Promise<void> {
  const field = p.fields.find(({ type }) => type === 'image')!;
  const moments = Object.fromEntries(
    p.fields.filter(({ type }) => type === 'moment').map(({ key }) => [key, null]),
  );
  const pieces = watchCuts([widget]);
  const pictures = await pickPictures();
  if (pictures.length === 0) return;
  // The user went on editing.
  const lists = [...pieces().keys()].flatMap((clip) => {
    const resolved = resolve(clip);
    if (!resolved) return [];
    const items = itemsOf({ clip, ...resolved }, p);
    const added = pictures.slice(0, Math.max(0, p.max - items.length)).map((mediaId) => ({
      ...deepClone(items.at(-1) ?? newItem(p)),
      ...moments,
      [field.key]: { mediaId },
    }));
    return [{ clip, items, added }];
  });
  if (lists.length === 0) return;
  const n = Math.max(...lists.map(({ added }) => added.length));
  if (n > 0)
    S.edit(() => lists.forEach(({ clip, items, added }) => write(clip, p.key, [...items, ...added])));
  redraw('panel');
  U.toast(I18N.t('pwidget.filesAdded', { n }));
}
