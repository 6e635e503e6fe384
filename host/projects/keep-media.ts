// Puts files for good where their project finds them.
import { chmod, copyFile, lstat, rm, stat } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { nameSafely, temporaryName } from '../../desktop/safe-write';

/** The first free one of "name.ext", "name-2.ext", "name-3.ext"… */
export async function freePath(folder: string, name: string, ext: string): Promise<string> {
  const isTaken = (path: string) =>
    lstat(path).then(
      () => true,
      () => false,
    );
  let path = join(folder, name + ext);
  for (let n = 2; await isTaken(path); n++) path = join(folder, `${name}-${n}${ext}`);
  return path;
}

/** Under its name stands the whole file or none, and the disk has it: the source may then be deleted. */
export async function copyWhole(from: string, to: string): Promise<void> {
  const part = temporaryName(dirname(to));
  try {
    await copyFile(from, part);
    // Files from discs and cameras are protected, and so would their copies be.
    await chmod(part, (await stat(part)).mode | 0o200);
    await nameSafely(part, to);
  } catch (error) {
    await rm(part, { force: true }).catch(() => {});
    throw error;
  }
}
