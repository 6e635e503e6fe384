// Lists the media files in a folder and below it.
import { isAbsolute, join, relative } from 'node:path';
import type { DirListing, ListDirOptions, ListedFile } from '../../common/bridge';
import { folderInTime, isSilent, listInTime } from '../../desktop/silent-drives';
import { endingOf } from './paths';

/** Somebody may drop a whole drive. */
const MOST_FILES = 1500;
const DEFAULT_DEPTH = 2;
const MAX_DEPTH = 4;

/** The tenth picture stands after the ninth. */
const byPolishOrder = new Intl.Collator('pl', { numeric: true });

/** What can't be read has no files, but it rejects when the drive is silent. Hidden files and links are left out. */
export async function listDir({ dirPath, exts, depth }: ListDirOptions): Promise<DirListing> {
  const files: ListedFile[] = [];
  if (typeof dirPath !== 'string' || !isAbsolute(dirPath)) return { files, truncated: false, exists: false };
  const admitted = new Set(exts?.map((ext) => ext.toLowerCase()));
  const deepest = Math.min(depth ?? DEFAULT_DEPTH, MAX_DEPTH);

  async function walk(folder: string, level: number): Promise<void> {
    const entries = await listInTime(folder).catch(async (error: unknown) => {
      // It may be a drive of its own, which must not hide the other files.
      if (isSilent(error)) await folderInTime(dirPath);
      return [];
    });
    for (const entry of entries) {
      if (files.length >= MOST_FILES) return;
      const { name } = entry;
      if (name.startsWith('.')) continue;
      const path = join(folder, name);
      const ext = endingOf(name);
      if (entry.isDirectory() && level < deepest) await walk(path, level + 1);
      else if (entry.isFile() && (admitted.size === 0 || admitted.has(ext)))
        files.push({ path, name, ext, rel: relative(dirPath, path) });
    }
  }

  await walk(dirPath, 0);
  files.sort((a, b) => byPolishOrder.compare(a.rel, b.rel));
  const exists = await folderInTime(dirPath).then(
    () => true,
    () => false,
  );
  return { files, truncated: files.length >= MOST_FILES, exists };
}
