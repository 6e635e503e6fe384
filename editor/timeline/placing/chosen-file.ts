// Lets the user choose a file that a command then puts on the timeline.
import { zx } from '../../base/bridge';
import { reason } from '../../base/failure';
import { U } from '../../base/u';
import { fileName } from '../../base/values/paths';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { faultOf } from '../../media/no-access';
import type { MediaItem } from '../../model/types';

/** The file's entry in the library, where it may have been before; null without a choice, or when it can't be read. */
async function chosenFile(): Promise<MediaItem | null> {
  const [path] = await zx.openMedia();
  if (!path) return null;
  const item = await Media.entryOf(path);
  if (item?.missing)
    throw new Error(await faultOf(path, I18N.t('media.fileEmpty', { name: fileName(path) })));
  return item;
}

/** `place` gets the entry as soon as the film may be changed. */
export async function placeChosen(place: (item: MediaItem) => void): Promise<void> {
  try {
    const item = await Media.beforeEdit(chosenFile());
    if (item) place(item);
  } catch (error) {
    U.toast(reason(error), true);
  }
}
