// Puts files for good where their project finds them.
import { chmod, copyFile, stat } from 'node:fs/promises';
import { writeFileSafely } from '../../desktop/safe-write';

/** Under its name stands the whole file or none, and the disk has it: the source may then be deleted. */
export const copyWhole = (from: string, to: string): Promise<void> =>
  writeFileSafely(to, async (part) => {
    await copyFile(from, part);
    // Files from discs and cameras are protected, and so would their copies be.
    await chmod(part, (await stat(part)).mode | 0o200);
  });
