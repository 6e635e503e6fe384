// Notices when a project file that is open here was written by somebody else: another window, computer or program.
import { createHash } from 'node:crypto';
import { readFile } from 'node:fs/promises';

/** What the files held when they were last read or written here. */
const known = new Map<string, string>();

const digestOf = (json: string): string => createHash('sha256').update(json).digest('hex');

export const noteProject = (path: string, json: string): void => void known.set(path, digestOf(json));

/** What the file is known to hold, to be remembered over a crash. */
export const knownContent = (path: string): string | undefined => known.get(path);

export function rememberContent(path: string, digest: string): void {
  if (!known.has(path)) known.set(path, digest);
}

/** False for a file that is gone: nothing of anybody's would be replaced. */
export async function projectChanged(path: string): Promise<boolean> {
  const before = known.get(path);
  const now = await readFile(path, 'utf8').catch(() => null);
  return before !== undefined && now !== null && digestOf(now) !== before;
}
