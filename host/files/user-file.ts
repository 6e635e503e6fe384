// Writes files at places that the user has chosen.
import { constants } from 'node:fs';
import { access } from 'node:fs/promises';
import { dirname } from 'node:path';
import type { HostText } from '../../common/host-texts';
import { writeFileSafely } from '../../desktop/safe-write';
import { M } from '../texts';

export const hasCode = (error: unknown, ...codes: string[]): boolean =>
  codes.includes((error as NodeJS.ErrnoException).code ?? '');

/** What the user can do something about, in their language. */
export function explain(error: unknown): unknown {
  const texts: [HostText, string[]][] = [
    ['errDiskFull', ['ENOSPC', 'EDQUOT']],
    ['errNoWriting', ['EACCES', 'EPERM', 'EROFS']],
    ['errFolderGone', ['ENOENT', 'ENOTDIR']],
  ];
  const known = texts.find(([, codes]) => hasCode(error, ...codes));
  return known ? new Error(M(known[0]), { cause: error }) : error;
}

/** A file that the user protected could else be replaced all the same. */
const mayReplace = (path: string) =>
  access(path, constants.W_OK).catch((error: unknown) => {
    if (!hasCode(error, 'ENOENT')) throw error;
  });

/** For files that take long to make. Rejects with a sentence for the user where none could be written. */
export async function checkPlace(path: string): Promise<void> {
  try {
    await access(dirname(path), constants.W_OK);
    await mayReplace(path);
  } catch (error) {
    throw explain(error);
  }
}

/** The old file stays until the new one is whole. Rejects with a sentence for the user. */
export async function writeUserFile(path: string, data: string | Uint8Array): Promise<void> {
  try {
    await mayReplace(path);
    await writeFileSafely(path, data);
  } catch (error) {
    throw explain(error);
  }
}
