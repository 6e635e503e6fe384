// Puts the sounds of the sound panel on the timeline: at the playhead, or where they were dropped.
import { zx } from '../base/bridge';
import { reason } from '../base/failure';
import { Recent } from '../base/recent';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { Media } from '../media/media';
import { S } from '../model/s';
import type { MediaItem } from '../model/types';
import { SFX, type Spot } from '../sound/sfx/sfx';
import { inLibrary } from './folder-files';
import { _saveMy, myList } from './my-sfx';

const tellAdded = (name: string): void =>
  U.toast(`🔊 ${I18N.t('sfx.effectAdded')} ${name} ${I18N.t('sfx.effectAddedHint')}`);

/** Taken at the click: the playhead may move on while the sound is on its way. */
export const here = (): Spot => ({ time: S.playhead });

/** `bringIn` answers null when another project was opened meanwhile. False when nothing was placed. */
async function insert(bringIn: () => Promise<MediaItem | null>, spot: Spot): Promise<boolean> {
  try {
    const item = await bringIn();
    if (item) SFX._place(item, item.duration, spot);
    return item !== null;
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

async function bringInMy(path: string): Promise<MediaItem | null> {
  const { project } = S;
  const item = inLibrary(path) ?? (await Media.importPath(path));
  if (S.project !== project) return null;
  if (!item) throw new Error(I18N.t('sfx.importFailed'));
  const list = myList();
  const entry = list.find((one) => one.path === path);
  if (entry?.dur === 0) {
    entry.dur = item.duration;
    _saveMy(list);
  }
  return item;
}

export async function addMyToTimeline(path: string, spot = here()): Promise<void> {
  const entry = myList().find((one) => one.path === path);
  if (!entry) return;
  if (!(await zx.fileExists(path))) U.toast(`${I18N.t('sfx.myMissing')} ${path}`, true);
  else if (await insert(() => bringInMy(path), spot)) tellAdded(entry.name);
}
