// Finds installed programs; plain JavaScript, because the set-up needs it before anything is built.
import { statSync } from 'node:fs';
import { delimiter, dirname, join } from 'node:path';

/** @typedef {'ffmpeg' | 'ffprobe'} Tool */

const OWN_FOLDER =
  process.platform === 'win32' ? 'win64' : process.platform === 'linux' ? 'linux64' : 'mac64';

/** @param {string} path */
function isFile(path) {
  try {
    return statSync(path).isFile();
  } catch {
    // Also where a folder of the PATH is closed to this user.
    return false;
  }
}

export const pathFolders = () => (process.env.PATH ?? '').split(delimiter).filter(Boolean);

/** The folder with package.json; the built host and its sources lie at different depths below it. */
export function programFolder() {
  let folder = import.meta.dirname;
  while (!isFile(join(folder, 'package.json')) && folder !== dirname(folder)) folder = dirname(folder);
  return folder;
}

/**
 * The program's file on the PATH, or in one of the folders that come before it; null when it is not installed.
 * @param {string} name
 * @param {string[]} first
 */
export function findProgram(name, ...first) {
  const file = process.platform === 'win32' ? `${name}.exe` : name;
  const folders = [...first, ...pathFolders()];
  return folders.map((folder) => join(folder, file)).find(isFile) ?? null;
}

/** The program's own copy comes before the installed one. @param {Tool} tool */
export const toolPath = (tool) => findProgram(tool, join(programFolder(), 'ffmpeg-bin', OWN_FOLDER));
