// Where plugins lie: installed ones, those that the user makes, and copies inside projects.
import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { porownajWersje } from '../../common/plugins/format';
import { RE_WERSJA } from '../../common/plugins/patterns';
import { recordingsPath } from '../projects/media-folder';
import { state } from '../state';

/** Holds a folder for each plugin id, and in it one for its version. */
export const storeFolder = (): string => join(state.dataFolder, 'plugins');

/** Holds a folder for each plugin that the user makes. */
export const creatorFolder = (): string => join(state.documentsFolder, 'Tavelo', 'Plugins');

/** Built like the store; a plugin may have several versions here. */
export const embeddedFolder = (projectPath: string): string => join(recordingsPath(projectPath), 'plugins');

/** Names of the visible folders in a folder; none when it can't be read. Links don't count. */
export async function foldersIn(folder: string, pattern = /^[^.]/): Promise<string[]> {
  const entries = await readdir(folder, { withFileTypes: true }).catch(() => []);
  return entries.filter((entry) => entry.isDirectory() && pattern.test(entry.name)).map(({ name }) => name);
}

export const newestIn = async (folder: string): Promise<string | null> =>
  (await foldersIn(folder, RE_WERSJA)).sort(porownajWersje).at(-1) ?? null;
