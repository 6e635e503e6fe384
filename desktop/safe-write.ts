// Writes files that must survive a crash, a power cut or a full disk.
import { randomUUID } from 'node:crypto';
import { open, readdir, realpath, rename, rm, stat } from 'node:fs/promises';
import { dirname, join } from 'node:path';

const REST = /^\.[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}\.tmp$/;
/** Whoever still writes has touched the file in this time. */
const REST_AGE_MS = 24 * 60 * 60 * 1000;

/** Where a file grows until it is whole: not its name with something more, which may be as long as names can be. */
export const temporaryName = (folder: string): string => join(folder, `.${randomUUID()}.tmp`);

/** Deletes what writers that were killed have left in the folder. */
export async function removeRests(folder: string): Promise<void> {
  const names = await readdir(folder).catch(() => []);
  for (const path of names.filter((name) => REST.test(name)).map((name) => join(folder, name))) {
    const changed = await stat(path).catch(() => null);
    if (changed && Date.now() - changed.mtimeMs > REST_AGE_MS) await rm(path).catch(() => {});
  }
}

/** Until then a power cut may undo what was created, renamed or deleted in the folder. */
export async function flushFolder(folder: string): Promise<void> {
  try {
    const handle = await open(folder);
    await handle.sync().finally(() => handle.close());
  } catch {
    // Windows opens no folders, and some disks can't flush them.
  }
}

async function moveOver(temporary: string, target: string): Promise<void> {
  await rename(temporary, target);
  await flushFolder(dirname(target));
}

/** Gives a file that another program has written its name; the disk has the whole of it before. */
export async function nameSafely(temporary: string, target: string): Promise<void> {
  const file = await open(temporary, 'r+');
  await file.sync().finally(() => file.close());
  await moveOver(temporary, target);
}

/** The file holds either its old content or all of the new one, never a part. */
export async function writeFileSafely(path: string, data: string | Uint8Array): Promise<void> {
  // A link keeps pointing where it did, and the file keeps its rights.
  const target = await realpath(path).catch(() => path);
  const rights = await stat(target).then(
    (info) => info.mode & 0o777,
    () => 0o666,
  );
  const temporary = temporaryName(dirname(target));
  try {
    const file = await open(temporary, 'wx', rights);
    try {
      await file.writeFile(data);
      await file.sync();
    } finally {
      await file.close();
    }
    await moveOver(temporary, target);
  } catch (error) {
    await rm(temporary, { force: true }).catch(() => {});
    throw error;
  }
}
