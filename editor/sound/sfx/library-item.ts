// Turns a sound effect into a file of the media library.
import { zx } from '../../base/bridge';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { MediaItem, Project } from '../../model/types';
import { bufferToWav } from '../wav';
import { byId, type SfxDef } from './list';
import { defOf, render } from './render';

/** Answers the path of a new temporary file. */
const writeFile = async (id: string): Promise<string> => zx.writeTemp('.wav', bufferToWav(await render(id)));

/** Every call writes a new file; `itemOf` makes one only for the first. */
async function _writeAndImport({ id, nameKey }: SfxDef, forcedId?: string): Promise<MediaItem> {
  const item = await Media.importPath(await writeFile(id), forcedId);
  if (!item) throw new Error(I18N.t('sfx.importFailed'));
  item.name = `🔊 ${I18N.t(nameKey)}`;
  item.sfxId = id;
  redraw('library');
  return item;
}

/** For the entries of a project being opened: their files lay among the temporary ones and may be gone. */
export const restore = async ({ id, sfxId }: Pick<MediaItem, 'id' | 'sfxId'>): Promise<MediaItem> =>
  _writeAndImport(defOf(sfxId), id);

/** Makes the item's file anew, which lay among the temporary ones. Answers the new path. */
export async function renewFile(item: MediaItem): Promise<string> {
  const path = await writeFile(item.sfxId!);
  Object.assign(item, { path, url: U.toFileURL(path), missing: false });
  for (const listener of Media.onRenew) listener(item);
  redraw('library');
  return path;
}

/** Effects of a later version of the program can't be made. */
const isGone = async ({ sfxId = '', path, missing }: MediaItem): Promise<boolean> =>
  !!byId(sfxId) && (missing || !(await zx.fileExists(path)));

/** For when the temporary files were cleaned while the project is open: its effects would be silent. */
export async function renewFiles(): Promise<void> {
  for (const item of S.media) if (await isGone(item)) await renewFile(item);
}

/** The effects that are on their way into each project's library. */
const coming = new WeakMap<Project, Map<string, Promise<MediaItem>>>();

function bringIn(def: SfxDef): Promise<MediaItem> {
  const jobs = coming.get(S.film()) ?? new Map<string, Promise<MediaItem>>();
  coming.set(S.film(), jobs);
  const job = jobs.get(def.id) ?? _writeAndImport(def).finally(() => jobs.delete(def.id));
  jobs.set(def.id, job);
  return job;
}

/** An effect has one item in the library, however often it is used. Null when another project was opened meanwhile. */
export async function itemOf(def: SfxDef): Promise<MediaItem | null> {
  const { project } = S;
  const known = S.media.find(({ sfxId }) => sfxId === def.id);
  try {
    if (known) await renewFiles();
    const item = known ?? (await bringIn(def));
    return S.project === project ? item : null;
  } catch (error) {
    if (S.project !== project) return null;
    throw error;
  }
}
