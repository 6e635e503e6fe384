// Stores project files and reads them back; what stands in them is the editor's matter.
import { readFile } from 'node:fs/promises';
import { isAbsolute } from 'node:path';
import type { OpenedProject } from '../../common/bridge';
import type { FileFilter } from '../../desktop/types';
import { MAX_MESSAGE } from '../../desktop/server/wire';
import { whileAnswering } from '../../desktop/silent-drives';
import { leaveOldPlaces } from './gather-media';
import { isDiskGone, noteGivenUp, noteProject } from './known-projects';
import { PROJECT_ENDING } from './media-folder';
import { fileSize } from '../files/paths';
import { state } from '../state';
import { M } from '../texts';
import { hasCode, writeUserFile } from '../files/user-file';

const filters = (): FileFilter[] => [{ name: M('filterProject'), extensions: ['ludra'] }];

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
  if (await isDiskGone(target)) throw new Error(M('errFolderGone'));
  const bytes = Buffer.from(json);
  await writeUserFile(target, bytes).catch((error: unknown) => {
    noteGivenUp(bytes);
    throw error;
  });
  await noteProject(target, bytes);
  await leaveOldPlaces(json);
  return target;
}

const read = (filePath: string): Promise<OpenedProject> =>
  whileAnswering(filePath, async () => {
    // Before it fills the memory: it couldn't be sent to the page.
    if ((await fileSize(filePath)) > MAX_MESSAGE) throw new Error(M('errProjectTooLarge'));
    const bytes = await readFile(filePath);
    await noteProject(filePath, bytes);
    // Without the byte-order mark that text editors may put before it.
    return { filePath, json: new TextDecoder().decode(bytes) };
  });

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
