// Puts files for good where their project finds them.
import { randomUUID } from 'node:crypto';
import { copyFile, lstat, open, rename, rm } from 'node:fs/promises';
import { dirname, join } from 'node:path';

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
  // Not the name with something more: it may be as long as names can be.
  const part = join(dirname(to), `.${randomUUID()}.tmp`);
  try {
    await copyFile(from, part);
    const file = await open(part, 'r+');
    try {
      await file.sync();
    } finally {
      await file.close();
    }
    await rename(part, to);
  } catch (error) {
    await rm(part, { force: true }).catch(() => {});
    throw error;
  }
}
