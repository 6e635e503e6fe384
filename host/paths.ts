// Questions about paths that the page names.
import { stat } from 'node:fs/promises';
import { isAbsolute, relative, resolve } from 'node:path';

/** Whether the path lies strictly below the folder, at any depth. */
export function isInside(path: string, folder: string): boolean {
  const way = relative(resolve(folder), resolve(path));
  return way !== '' && way.split(/[\\/]/, 1)[0] !== '..' && !isAbsolute(way);
}

/** Size of a regular file. Rejects for anything else: a pipe or device would never end. */
export async function fileSize(path: string): Promise<number> {
  if (!isAbsolute(path)) throw new Error(`ścieżka musi być pełna: ${path}`);
  const info = await stat(path);
  if (!info.isFile()) throw new Error(`to nie jest plik: ${path}`);
  return info.size;
}
