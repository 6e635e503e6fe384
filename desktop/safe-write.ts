// Writes files that must survive a crash, a power cut or a full disk.
import { createHash, randomUUID } from 'node:crypto';
import { lstat, open, readdir, realpath, rename, rm, stat, writeFile } from 'node:fs/promises';
import { hostname } from 'node:os';
import { dirname, join, parse } from 'node:path';
import { deleteAtExit } from './at-exit';

/** Other machines may write into the same folder, and only the system knows which of its processes still run. */
const MACHINE = createHash('md5').update(hostname()).digest('hex').slice(0, 8);
const REST = /^\.([0-9a-f]{8})-(\d+)-[0-9a-f-]{36}\.tmp(\.\w+)?$/;
/** Whoever still writes on another machine has touched the file in this time. */
const REST_AGE_MS = 24 * 60 * 60 * 1000;

/**
 * Where a file grows until it is whole: not its name with something more, which may be as long as names can be. `ending`
 * tells ffmpeg what to make.
 */
export const temporaryName = (folder: string, ending = '', pid = process.pid): string =>
  join(folder, `.${MACHINE}-${pid}-${randomUUID()}.tmp${ending}`);

function isRunning(pid: number): boolean {
  try {
    return process.kill(pid, 0);
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'EPERM';
  }
}

const isOld = (path: string): Promise<boolean> =>
  stat(path).then(
    ({ mtimeMs }) => Date.now() - mtimeMs > REST_AGE_MS,
    () => false,
  );

/** Deletes what writers that were killed have left in the folder. */
export async function removeRests(folder: string): Promise<void> {
  for (const name of await readdir(folder).catch(() => [])) {
    const [, machine, pid] = REST.exec(name) ?? [];
    if (!machine) continue;
    const path = join(folder, name);
    const isLeft = machine === MACHINE ? !isRunning(Number(pid)) : await isOld(path);
    if (isLeft) await rm(path).catch(() => {});
  }
}

/** The first of "name.ext", "name-2.ext", "name-3.ext"… that is free, or that the caller can use as it is. */
export async function freePath(
  folder: string,
  name: string,
  ext: string,
  isUsable = async (_path: string): Promise<boolean> => false,
): Promise<string> {
  const isTaken = (path: string) =>
    lstat(path).then(
      () => true,
      () => false,
    );
  let path = join(folder, name + ext);
  for (let n = 2; (await isTaken(path)) && !(await isUsable(path)); n++)
    path = join(folder, `${name}-${n}${ext}`);
  return path;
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

/** What a file gets, or the job that fills the empty file whose name it is given. */
export type FileContent = string | Uint8Array | ((temporary: string) => Promise<unknown>);

/**
 * The file holds either its old content or all of the new one, never a part; once `signal` is aborted, the old. What a
 * job has made stays when only the old file can't be replaced: the error's `kept` says where.
 */
export async function writeFileSafely(
  path: string,
  content: FileContent,
  signal?: AbortSignal,
): Promise<void> {
  // A link keeps pointing where it did, and the file keeps its rights.
  const target = await realpath(path).catch(() => path);
  const rights = await stat(target).then(
    (info) => info.mode & 0o666,
    () => 0o666,
  );
  const temporary = temporaryName(dirname(target));
  const release = deleteAtExit(temporary);
  try {
    await writeFile(temporary, '', { flag: 'wx', mode: rights | 0o200 });
    await (typeof content === 'function' ? content(temporary) : writeFile(temporary, content));
    const file = await open(temporary, 'r+');
    await file.sync().finally(() => file.close());
    signal?.throwIfAborted();
    await rename(temporary, target).catch(async (error: unknown) => {
      if (typeof content !== 'function') throw error;
      // Perhaps a player has the older file open: no reason to throw hours of work away.
      throw Object.assign(error as Error, { kept: await moveBeside(temporary, target) });
    });
    await flushFolder(dirname(target));
  } catch (error) {
    if (!(error as { kept?: string }).kept) await rm(temporary, { force: true }).catch(() => {});
    throw error;
  } finally {
    release();
  }
}

/** Answers where the file is then. */
async function moveBeside(temporary: string, target: string): Promise<string> {
  const { dir, name, ext } = parse(target);
  const path = await freePath(dir, name, ext);
  return rename(temporary, path).then(
    () => path,
    () => temporary,
  );
}
