// Puts files for good where their project finds them.
import { chmod, copyFile, link, lstat, stat } from 'node:fs/promises';
import { dirname } from 'node:path';
import { flushFolder, writeFileSafely } from '../../desktop/safe-write';
import { whileAnswering } from '../../desktop/silent-drives';
import { fileStats } from '../files/paths';
import { readChunk } from '../files/read-files';

/** What copies were made of. Both are told by their states: once either has changed, nothing is known of it. */
const originals = new Map<string, string>();

/** The last time differs after each change, even where a program has put the file's date back. */
async function stateOf(path: string): Promise<string> {
  const { size, mtimeMs, ctimeMs } = await fileStats(path);
  return [path, size, mtimeMs, ctimeMs].join(':');
}

async function originalOf(path: string): Promise<string> {
  const state = await stateOf(path);
  return originals.get(state) ?? state;
}

/** Under its name stands the whole file or none, and the disk has it: the source may then be deleted. */
export async function copyWhole(from: string, to: string): Promise<void> {
  const copy = async (part: string): Promise<void> => {
    await copyFile(from, part);
    // Files from discs and cameras are protected, and so would their copies be.
    await chmod(part, (await stat(part)).mode | 0o200);
  };
  const original = await originalOf(from);
  // Either drive may fall silent.
  await whileAnswering(from, (source) =>
    whileAnswering(to, (target) => writeFileSafely(to, copy, AbortSignal.any([source, target]))),
  );
  if ((await originalOf(from)) === original) originals.set(await stateOf(to), original);
}

const PIECE = 4 * 1024 * 1024;

/**
 * Whether `copy` is a file of its own that holds the same as `path`. Of copies made since the start this is known; others are
 * read as far as they agree.
 */
export const isCopyOf = (path: string, copy: string): Promise<boolean> =>
  whileAnswering(path, async (signal) => {
    const [{ size, dev, ino }, found] = await Promise.all([fileStats(path), lstat(copy)]);
    // A link would be lost with the source.
    const isOwn = found.isFile() && !(found.dev === dev && found.ino === ino);
    if (!isOwn || found.size !== size) return false;
    const [original, known, state] = await Promise.all([originalOf(path), originalOf(copy), stateOf(copy)]);
    if (original === known) return true;
    for (let offset = 0; offset < size; offset += PIECE) {
      signal.throwIfAborted();
      const read = (filePath: string) => readChunk({ filePath, offset, length: PIECE });
      const [one, two] = await Promise.all([path, copy].map(read));
      if (Buffer.compare(one, two) !== 0) return false;
    }
    originals.set(state, original);
    return true;
  });

/** For the program's own files, which never change: where both places lie on one disk it takes no time and no room. */
export async function linkWhole(from: string, to: string): Promise<void> {
  try {
    await link(from, to);
    await flushFolder(dirname(to));
  } catch {
    // On another disk, or one that knows no links.
    await copyWhole(from, to);
  }
}
