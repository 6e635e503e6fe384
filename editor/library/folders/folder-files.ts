// The rows of files in the user's own folders.
import type { ListedFile } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { el, textEl } from '../../base/window/elements';
import { icon, type IconName } from '../../base/window/icons';
import { watchDrive } from '../../base/window/silent-drive';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { faultOf } from '../../media/no-access';
import { S } from '../../model/s';
import type { MediaItem, MediaType } from '../../model/types';
import { folderState } from './folder-store';

const MOST_ROWS = 300;

const ICONS: Record<MediaType, IconName> = { video: 'clapperboard', image: 'image', audio: 'music' };

const _typeIco = (ext: string): IconName => ICONS[Media.typeOf(ext) ?? 'audio'];

export function fileRow({ name, path, ext }: ListedFile, use: string): HTMLElement {
  const row = el('div', 'file-row');
  row.title = `${path} — ${use}`;
  // A button, so that the keyboard can do what a click on the row does.
  row.append(icon(_typeIco(ext)), textEl('button', 'row-name', name));
  return row;
}

/** As many rows as a list may have; the rest is only counted. */
export function fileRows(
  files: ListedFile[],
  rowOf: (file: ListedFile) => HTMLElement,
  none: string,
): HTMLElement[] {
  if (files.length === 0) return [textEl('p', 'hint', none)];
  const rows = files.slice(0, MOST_ROWS).map(rowOf);
  const n = files.length - rows.length;
  return n > 0 ? [...rows, textEl('p', 'hint', I18N.t('folders.moreNarrow', { n }))] : rows;
}

/** The paths of the library's files, without those that are missing. */
export const knownPaths = (): Set<string> =>
  new Set(S.media.filter(({ missing }) => !missing).map(({ path }) => path));

/**
 * The library's entry of the file, which comes in if it isn't there. Null when it was refused, which the user has been
 * told, or when another project was opened meanwhile.
 */
export async function bringIn({ path, name }: Pick<ListedFile, 'path' | 'name'>): Promise<MediaItem | null> {
  const project = S.film();
  // Renamed or deleted since the folder was read: the library would get an entry without a file.
  const isThere = () => zx.fileExists(path).finally(watchDrive(path, zx.isClosed));
  if (!knownPaths().has(path) && !(await isThere())) {
    U.toast(await faultOf(path, I18N.t('media.fileEmpty', { name })), true);
    folderState.readAgain(path);
    return null;
  }
  if (S.film() !== project) return null;
  const item = await Media.entryOf(path);
  return S.film() === project ? item : null;
}
