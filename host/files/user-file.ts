// Writes files at places that the user has chosen.
import { constants } from 'node:fs';
import { access } from 'node:fs/promises';
import { dirname } from 'node:path';
import type { HostText } from '../../common/host-texts';
import { removeRests, writeFileSafely, type FileContent } from '../../desktop/safe-write';
import { SILENT, whileAnswering } from '../../desktop/silent-drives';
import { M } from '../texts';
import { wTemp } from './temp-files';

export const hasCode = (error: unknown, ...codes: string[]): boolean =>
  codes.includes((error as NodeJS.ErrnoException).code ?? '');

/** What the user can do something about, in their language. */
function explain(error: unknown): unknown {
  const { kept } = error as { kept?: string };
  if (kept) return new Error(M('errNotReplaced') + kept, { cause: error });
  const texts: [HostText, string[]][] = [
    ['errDiskFull', ['ENOSPC', 'EDQUOT']],
    ['errNoWriting', ['EACCES', 'EPERM', 'EROFS']],
    ['errFolderGone', ['ENOENT', 'ENOTDIR']],
    ['errDriveSilent', [SILENT]],
  ];
  const known = texts.find(([, codes]) => hasCode(error, ...codes));
  return known ? new Error(M(known[0]), { cause: error }) : error;
}

/** The same as a text. */
export const reasonFor = (error: unknown): string => {
  const explained = explain(error);
  return explained instanceof Error ? explained.message : String(explained);
};

/** Rejects with a sentence for the user where they can't have a file. */
export async function checkPlace(path: string): Promise<void> {
  // The films that clips play lie there, and what is old is deleted.
  if (wTemp(path)) throw new Error(M('errNoWriting'));
  try {
    await whileAnswering(path, async () => {
      await access(dirname(path), constants.W_OK);
      // A file that the user protected could else be replaced all the same.
      await access(path, constants.W_OK).catch((error: unknown) => {
        if (!hasCode(error, 'ENOENT')) throw error;
      });
    });
  } catch (error) {
    throw explain(error);
  }
}

/** For every file that the user picks a place for: `writeFileSafely`, but it rejects with a sentence for them. */
export async function writeUserFile(path: string, content: FileContent, signal?: AbortSignal): Promise<void> {
  await checkPlace(path);
  const write = async (stop = signal): Promise<void> => {
    // Exports that were killed may have filled the disk.
    await removeRests(dirname(path));
    await writeFileSafely(path, content, stop);
  };
  try {
    // What takes hours to make may wait for its drive.
    await (typeof content === 'function' ? write() : whileAnswering(path, write));
  } catch (error) {
    throw explain(error);
  }
}
