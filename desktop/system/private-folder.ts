// Makes folders for the user alone in places that all users of the computer share.
import { chmodSync, lstatSync, mkdirSync } from 'node:fs';
import { userInfo } from 'node:os';

/** False when the name is taken by another user, by a link or by a file. */
export function makePrivate(folder: string): boolean {
  try {
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    const found = lstatSync(folder);
    if (process.platform === 'win32') return found.isDirectory();
    if (!found.isDirectory() || found.uid !== userInfo().uid) return false;
    // It was there, and perhaps open to others.
    chmodSync(folder, 0o700);
    return true;
  } catch {
    // Taken by a file, or nothing can be written here.
    return false;
  }
}
