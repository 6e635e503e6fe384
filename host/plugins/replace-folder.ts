// Makes folders that are whole or not there at all.
import { mkdir, rename, rm } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import { flushFolder } from '../../desktop/safe-write';
import { hasCode } from '../files/user-file';
import { foldersIn } from './places';

/** Still growing. */
const FRESH = '.tmp-new-';
/** Being replaced. */
const OLD = '.tmp-old-';

const unlessMissing = (error: unknown): void => {
  if (!hasCode(error, 'ENOENT')) throw error;
};

/** What stood in the folder's place stays there when `fill` or anything after it fails. */
export async function replaceFolder(target: string, fill: (folder: string) => Promise<void>): Promise<void> {
  const parent = dirname(target);
  const fresh = join(parent, FRESH + basename(target));
  await endReplacing(parent);
  try {
    await mkdir(fresh, { recursive: true });
    await fill(fresh);
    await rename(target, join(parent, OLD + basename(target))).catch(unlessMissing);
    await rename(fresh, target);
    await flushFolder(parent);
  } finally {
    await endReplacing(parent);
  }
}

/** Deletes what a replacement has left, or takes it back when the host was killed in the middle. */
export async function endReplacing(parent: string): Promise<void> {
  const names = await foldersIn(parent, /./);
  for (const name of names.filter((one) => one.startsWith(FRESH) || one.startsWith(OLD))) {
    const finalName = name.slice(OLD.length);
    const path = join(parent, name);
    const ended =
      name.startsWith(OLD) && !names.includes(finalName)
        ? rename(path, join(parent, finalName))
        : rm(path, { recursive: true, force: true });
    await ended.catch((error: unknown) => console.warn(path, error));
  }
}

/** Deletes the folder in one go: never half of it. Rejects when something holds it. */
export async function removeFolder(target: string): Promise<void> {
  const parent = dirname(target);
  await rename(target, join(parent, FRESH + basename(target))).catch(unlessMissing);
  await endReplacing(parent);
}
