// Where the program keeps the user's own data and its temporary files.
import { readFileSync } from 'node:fs';
import { homedir, tmpdir } from 'node:os';
import { join } from 'node:path';
import { makePrivate } from '../../desktop/system/private-folder';

/** Of the desktops on Linux. */
const configFolder = (env: NodeJS.ProcessEnv, home: string): string =>
  env.XDG_CONFIG_HOME || join(home, '.config');

/** The user's own folder of the program. */
export function userDataFolder(env = process.env, platform = process.platform, home = homedir()): string {
  if (platform === 'win32') return join(env.APPDATA ?? join(home, 'AppData', 'Roaming'), 'Tavelo');
  if (platform === 'darwin') return join(home, 'Library', 'Application Support', 'Tavelo');
  return join(configFolder(env, home), 'tavelo');
}

/** Where the user keeps their work; on Linux its name is in their language. */
export function documentsFolder(env = process.env, platform = process.platform, home = homedir()): string {
  const usual = join(home, 'Documents');
  if (platform === 'win32' || platform === 'darwin') return usual;
  try {
    const folders = readFileSync(join(configFolder(env, home), 'user-dirs.dirs'), 'utf8');
    const [, named] = /^XDG_DOCUMENTS_DIR="(.+)"$/m.exec(folders) ?? [];
    return named?.replace(/^\$HOME(?=\/|$)/, home) ?? usual;
  } catch {
    return usual;
  }
}

/**
 * The folder "tavelo" of the system's temporary folder, made when it is missing; null where all users share that folder
 * and the name is taken by another one.
 */
export function systemTempFolder(shared = tmpdir()): string | null {
  const folder = join(shared, 'tavelo');
  return makePrivate(folder) ? folder : null;
}
