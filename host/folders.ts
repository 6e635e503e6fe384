// Where the program keeps the user's own data and its temporary files.
import { lstatSync, mkdirSync, readFileSync } from 'node:fs';
import { homedir, tmpdir, userInfo } from 'node:os';
import { dirname, join } from 'node:path';

/** The user's own folder of the program; TAVELO_DATA names another one. */
export function userDataFolder(env = process.env, platform = process.platform, home = homedir()): string {
  if (env.TAVELO_DATA) return env.TAVELO_DATA;
  if (platform === 'win32') return join(env.APPDATA ?? join(home, 'AppData', 'Roaming'), 'Tavelo');
  if (platform === 'darwin') return join(home, 'Library', 'Application Support', 'Tavelo');
  return join(env.XDG_CONFIG_HOME || join(home, '.config'), 'tavelo');
}

/**
 * The folder "tavelo" of the system's temporary folder, made when it is missing. Where all users share that folder and
 * the name is taken by another user, it stands in the data folder instead.
 */
export function makeTempFolder(dataFolder: string, shared = tmpdir()): string {
  const folder = join(shared, 'tavelo');
  try {
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    const found = lstatSync(folder);
    if (found.isDirectory() && (process.platform === 'win32' || found.uid === userInfo().uid)) return folder;
  } catch {
    // Taken by a file, or the system's folder can't be written to.
  }
  const own = join(dataFolder, 'temp');
  mkdirSync(own, { recursive: true });
  return own;
}

/** The folder with package.json; the host's built file and its sources lie at different depths below it. */
export function programFolder(): string {
  for (let folder = import.meta.dirname; ; folder = dirname(folder)) {
    try {
      readFileSync(join(folder, 'package.json'));
      return folder;
    } catch (error) {
      if (folder === dirname(folder)) throw error;
    }
  }
}
