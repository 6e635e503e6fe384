// What is known of the project files that are open here, so that a save harms nothing that came from elsewhere.
import { createHash } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { folderInTime, whileAnswering } from '../../desktop/silent-drives';
import { fileExists } from '../files/read-files';

interface KnownProject {
  /** Digest of what the file held when it was last read or written here. */
  content: string;
  /** Number of its disk, which another one may have by now; unknown after a crash. */
  disk?: number;
}

const known = new Map<string, KnownProject>();

/** Of texts whose save was given up: a drive that fell silent may have them all the same, or write them once it's back. */
const givenUp = new Set<string>();

const digestOf = (bytes: Buffer): string => createHash('sha256').update(bytes).digest('hex');

const diskOf = (path: string): Promise<number | undefined> =>
  folderInTime(dirname(path)).then(
    ({ dev }) => dev,
    () => undefined,
  );

export async function noteProject(path: string, bytes: Buffer): Promise<void> {
  known.set(path, { content: digestOf(bytes), disk: await diskOf(path) });
}

export const noteGivenUp = (bytes: Buffer): void => void givenUp.add(digestOf(bytes));

/** To be remembered over a crash. */
export const knownContent = (path: string): string | undefined => known.get(path)?.content;

export function rememberContent(path: string, content: string): void {
  if (!known.has(path)) known.set(path, { content });
}

/** Whether somebody else has written the file; false for one that is gone, where nothing would be replaced. */
export async function projectChanged(path: string): Promise<boolean> {
  const before = known.get(path);
  const now = await whileAnswering(path, () => readFile(path).catch(() => null));
  if (!before || !now) return false;
  const content = digestOf(now);
  return content !== before.content && !givenUp.has(content);
}

/** Whether only the empty folder is left where the file's disk was: what is written there vanishes with its return. */
export async function isDiskGone(path: string): Promise<boolean> {
  const disks = [known.get(path)?.disk, await diskOf(path)];
  return !disks.includes(undefined) && disks[0] !== disks[1] && !(await fileExists(path));
}
