// Questions about paths that the page names.
import { constants, type Stats } from 'node:fs';
import { access } from 'node:fs/promises';
import { extname, isAbsolute, relative, resolve } from 'node:path';
import { isSilent, statInTime } from '../../desktop/silent-drives';

/** Whether the path lies strictly below the folder, at any depth. */
export function isInside(path: string, folder: string): boolean {
  const way = relative(resolve(folder), resolve(path));
  return way !== '' && way.split(/[\\/]/, 1)[0] !== '..' && !isAbsolute(way);
}

/** Without its dot and in lower case, as in `common/media-endings.ts`. */
export const endingOf = (path: string): string => extname(path).slice(1).toLowerCase();

/** Of a regular file. Rejects for anything else: a pipe or device would never end. */
export async function fileStats(path: string): Promise<Stats> {
  if (!isAbsolute(path)) throw new Error(`ścieżka musi być pełna: ${path}`);
  const info = await statInTime(path);
  if (!info.isFile()) throw new Error(`to nie jest plik: ${path}`);
  return info;
}

/** Of a regular file, too. */
export const fileSize = async (path: string): Promise<number> => (await fileStats(path)).size;

/** Whether anything is there, also a folder or an empty file. */
export const exists = (path: string): Promise<boolean> =>
  statInTime(path).then(
    () => true,
    () => false,
  );

/** Whether the system keeps us from reading what is there. Rejects when its drive is silent. */
export const isClosed = (path: string): Promise<boolean> =>
  statInTime(path)
    .then(() => access(path, constants.R_OK))
    .then(
      () => false,
      (error: NodeJS.ErrnoException) => {
        if (isSilent(error)) throw error;
        return error.code === 'EACCES' || error.code === 'EPERM';
      },
    );
