// Puts files for good where their project finds them.
import { chmod, copyFile, link, stat } from 'node:fs/promises';
import { dirname } from 'node:path';
import { flushFolder, writeFileSafely } from '../../desktop/safe-write';
import { whileAnswering } from '../../desktop/silent-drives';

/** Under its name stands the whole file or none, and the disk has it: the source may then be deleted. */
export async function copyWhole(from: string, to: string): Promise<void> {
  const copy = async (part: string): Promise<void> => {
    await copyFile(from, part);
    // Files from discs and cameras are protected, and so would their copies be.
    await chmod(part, (await stat(part)).mode | 0o200);
  };
  // Either drive may fall silent.
  await whileAnswering(from, (source) =>
    whileAnswering(to, (target) => writeFileSafely(to, copy, AbortSignal.any([source, target]))),
  );
}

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
