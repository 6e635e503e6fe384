// Finds the files on the disk that stand behind a drop.
import { zx } from '../../base/bridge';
import { reason } from '../../base/failure';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { faultOf } from '../../media/no-access';
import { isProjectFile } from '../../model/project-paths';

/** Levels of sub-folders: recordings / year / shoot. */
const DROP_DEPTH = 3;

export interface DropPosition {
  /** "" when it isn't on the disk. */
  path: string;
  name: string;
}

const allExts = (): string[] => [
  ...Media.VIDEO_EXT,
  ...Media.DVD_EXT,
  ...Media.AUDIO_EXT,
  ...Media.IMAGE_EXT,
];

/** What was dropped, while the drop is still being handled: the browser soon empties its data. */
export function droppedPositions(data: DataTransfer): Promise<DropPosition[]> {
  // Not `webkitGetAsEntry`, which would tell the folders: the window stands still while a drive doesn't answer.
  return Promise.all(
    [...data.files].map(async (file) => ({ path: await zx.pathOfFile(file), name: file.name })),
  );
}

/** Of a DVD's files one for each film, which brings in the whole of it, and none of the menus. */
export function discFilms(paths: string[]): string[] {
  const films = new Set<string>();
  return paths.filter((path) => {
    if (/[\\/]VIDEO_TS\.VOB$/i.test(path)) return false;
    const [, film, part] = /^(.*[\\/]VTS_\d\d)_(\d)\.VOB$/i.exec(path) ?? [];
    if (film === undefined) return true;
    if (part === '0' || films.has(film)) return false;
    films.add(film);
    return true;
  });
}

/** Hears what is wrong with a position, and whether nothing of it is imported. */
export type TellDropped = (error: string, isRefused: boolean) => void;

async function filesAt({ path, name }: DropPosition, tell: TellDropped): Promise<string[]> {
  const isNamedAsFile = Media.typeOf(name) !== null || isProjectFile(name);
  if (isNamedAsFile && (await zx.fileExists(path))) return [path];
  // When its drive is silent, that is known by now.
  if (isNamedAsFile) await zx.isClosed(path);
  const { files, truncated } = await zx.listDir({ dirPath: path, exts: allExts(), depth: DROP_DEPTH });
  if (truncated) tell(I18N.t('media.folderTruncated', { n: files.length }), false);
  if (files.length > 0) return discFilms(files.map((file) => file.path));
  // The importer says what is wrong with it.
  if (!isNamedAsFile && (await zx.fileExists(path))) return [path];
  tell(await faultOf(path, I18N.t(isNamedAsFile ? 'media.fileEmpty' : 'media.folderEmpty', { name })), true);
  return [];
}

/** The files to import, with those in folders. */
export async function expandDroppedPaths(
  positions: DropPosition[],
  tell: TellDropped = (error) => U.toast(error, true),
): Promise<string[]> {
  const found = positions
    .filter(({ path }) => path)
    .map((position) =>
      filesAt(position, tell).catch((error: unknown) => {
        tell(`${reason(error)}: ${position.name}`, true);
        return [];
      }),
    );
  return (await Promise.all(found)).flat();
}
