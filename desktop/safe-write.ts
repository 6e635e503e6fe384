// Writes files that must survive a crash or a full disk.
import { randomUUID } from 'node:crypto';
import { open, realpath, rename, rm, stat } from 'node:fs/promises';
import { dirname, join } from 'node:path';

/** The file holds either its old content or all of the new one, never a part. */
export async function writeFileSafely(path: string, data: string | Uint8Array): Promise<void> {
  // A link keeps pointing where it did, and the file keeps its rights.
  const target = await realpath(path).catch(() => path);
  const rights = await stat(target).then(
    (info) => info.mode & 0o777,
    () => 0o666,
  );
  const temporary = join(dirname(target), `.${randomUUID()}.tmp`);
  try {
    const file = await open(temporary, 'wx', rights);
    try {
      await file.writeFile(data);
      await file.sync();
    } finally {
      await file.close();
    }
    await rename(temporary, target);
  } catch (error) {
    await rm(temporary, { force: true }).catch(() => {});
    throw error;
  }
}
