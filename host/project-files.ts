// Stores project files and reads them back; what stands in them is the editor's matter.
import { constants } from 'node:fs';
import { access, readFile } from 'node:fs/promises';
import { isAbsolute } from 'node:path';
import type { OpenedProject } from '../common/bridge';
import type { HostText } from '../common/host-texts';
import type { FileFilter } from '../desktop/types';
import { MAX_MESSAGE } from '../desktop/wire';
import { writeFileSafely } from '../desktop/safe-write';
import { PROJECT_ENDING } from './media-folder';
import { fileSize } from './paths';
import { state } from './state';
import { M } from './texts';

const filters = (): FileFilter[] => [{ name: M('filterProject'), extensions: ['ludra'] }];

const hasCode = (error: unknown, ...codes: string[]): boolean =>
  codes.includes((error as NodeJS.ErrnoException).code ?? '');

/** What the user can do something about, in their language. */
function explain(error: unknown): unknown {
  const texts: [HostText, string[]][] = [
    ['errDiskFull', ['ENOSPC', 'EDQUOT']],
    ['errNoWriting', ['EACCES', 'EPERM', 'EROFS']],
    ['errFolderGone', ['ENOENT', 'ENOTDIR']],
  ];
  const known = texts.find(([, codes]) => hasCode(error, ...codes));
  return known ? new Error(M(known[0]), { cause: error }) : error;
}

/** Without a path the user is asked for one; null when they cancelled. The old file stays until the new one is whole. */
export async function saveProject(path: string | null, json: string): Promise<string | null> {
  const target =
    path ||
    (await state.dialogs!.save({
      title: M('saveProject'),
      defaultName: 'projekt.ludra',
      filters: filters(),
    }));
  if (!target) return null;
  if (!PROJECT_ENDING.test(target) || !isAbsolute(target))
    throw new Error(`zapis projektu: tylko pliki .ludra`);
  try {
    // A file that the user protected would else be replaced all the same.
    await access(target, constants.W_OK).catch((error: unknown) => {
      if (!hasCode(error, 'ENOENT')) throw error;
    });
    await writeFileSafely(target, json);
  } catch (error) {
    throw explain(error);
  }
  return target;
}

async function read(filePath: string): Promise<OpenedProject> {
  // Before it fills the memory: it couldn't be sent to the page.
  if ((await fileSize(filePath)) > MAX_MESSAGE) throw new Error(M('errProjectTooLarge'));
  return { filePath, json: await readFile(filePath, 'utf8') };
}

export async function openProject(): Promise<OpenedProject | null> {
  const [path] = await state.dialogs!.open({ title: M('openProject'), filters: filters(), multiple: false });
  return path ? read(path) : null;
}

/** Null when the file is gone or is no project. */
export async function openProjectPath(path: string): Promise<OpenedProject | null> {
  if (typeof path !== 'string' || !PROJECT_ENDING.test(path)) return null;
  try {
    return await read(path);
  } catch (error) {
    if (hasCode(error, 'ENOENT', 'ENOTDIR')) return null;
    throw error;
  }
}
