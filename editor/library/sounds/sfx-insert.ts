// Puts the sounds of the sound panel on the timeline: at the playhead, or where they were dropped.
import { zx } from '../../base/bridge';
import { reason } from '../../base/failure';
import { Recent } from '../../base/settings/recent';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import type { MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { SFX, type Spot } from '../../sound/sfx/sfx';
import { bringIn } from '../folders/folder-files';
import { _saveMy, myList, type MySfxEntry } from './my-sfx';

const tellAdded = (name: string): void =>
  U.toast(`🔊 ${I18N.t('sfx.effectAdded')} ${name} ${I18N.t('sfx.effectAddedHint')}`);

/** Taken at the click: the playhead may move on while the sound is on its way. */
export const here = (): Spot => ({ time: Playback.editTime() });

/** `fetchItem` answers nothing when there is nothing to place and the user knows why. False when nothing was placed. */
async function insert(fetchItem: () => Promise<MediaItem | null | void>, spot: Spot): Promise<boolean> {
  try {
    const item = await Media.beforeEdit(fetchItem());
    if (item) SFX._place(item, item.duration, spot);
    return Boolean(item);
  } catch (error) {
    U.toast(`${I18N.t('sfx.addError')} ${reason(error)}`, true);
    return false;
  }
}

export async function addToTimeline(id: string, spot = here()): Promise<void> {
  const def = SFX.byId(id);
  if (!def || !(await insert(() => SFX.itemOf(def), spot))) return;
  Recent.push('sfx', id);
  const name = I18N.t(def.nameKey);
  if (def.loop) U.toast(`🔁 ${I18N.t('sfx.bgAdded')} ${name} — ${I18N.t('sfx.bgAddedHint')}`);
  else tellAdded(name);
}

async function bringInMy(entry: MySfxEntry): Promise<MediaItem | null | void> {
  if (!(await zx.fileExists(entry.path))) return U.toast(`${I18N.t('sfx.myMissing')} ${entry.path}`, true);
  const item = await bringIn(entry);
  if (item && entry.dur === 0)
    _saveMy(myList().map((one) => (one.path === entry.path ? { ...one, dur: item.duration } : one)));
  return item;
}

export async function addMyToTimeline(path: string, spot = here()): Promise<void> {
  const entry = myList().find((one) => one.path === path);
  if (entry && (await insert(() => bringInMy(entry), spot))) tellAdded(entry.name);
}
