// The temporary folder: names, uploads from the page and clean-ups.
import { lstat, open, readdir, rm, writeFile, type FileHandle } from 'node:fs/promises';
import { join } from 'node:path';
import type { FolderUse, TempInfo } from '../../common/bridge';
import { programFolder } from '../../desktop/find-program';
import { audioCache } from '../sound/audio-cache';
import { inUse, keepFile } from './in-use';
import { isInside } from './paths';
import { state } from '../state';

/** No program or script can reach the temporary folder or a recording's name. */
export const ROZSZERZENIA_OK = new Set(
  '.wav .raw .bin .mp4 .webm .mkv .mov .png .jpg .jpeg .gif .webp .svg .h264 .ivf .mp3 .m4a .ogg .flac .json .txt'.split(
    ' ',
  ),
);
/** Days. */
export const TEMP_MAX_DNI = 7;
const DAY_MS = 86_400_000;
/** May be the only copy of a recording or of a pasted picture. */
const PROTECTED = /\.(webm|png|jpe?g)$/i;

/** The ending in lower case when it is allowed, else the default. */
export function bezpieczneRozszerzenie(ext: unknown, otherwise = '.bin'): string {
  const wanted = String(ext).toLowerCase();
  return ROZSZERZENIA_OK.has(wanted) ? wanted : otherwise;
}

/** A new path in the temporary folder; the file isn't created. */
export function tempFile(ext?: unknown): string {
  const random = Array.from({ length: 6 }, () => Math.floor(Math.random() * 36).toString(36)).join('');
  return join(state.TEMP_DIR, `zx_${Date.now()}_${random}${bezpieczneRozszerzenie(ext)}`);
}

export const wTemp = (path: string): boolean => isInside(path, state.TEMP_DIR);

const tempWrites = new Map<string, { file: FileHandle; release: () => void }>();

export async function writeTempWhole({ ext, data }: { ext: string; data: Uint8Array }): Promise<string> {
  const path = tempFile(ext);
  const release = keepFile(path);
  try {
    await writeFile(path, data);
    return path;
  } catch (error) {
    await rm(path, { force: true });
    throw error;
  } finally {
    release();
  }
}

export async function writeTempBegin({ ext }: { ext: string }): Promise<string> {
  const id = tempFile(ext);
  tempWrites.set(id, { file: await open(id, 'w'), release: keepFile(id) });
  return id;
}

/** Appends to an open upload. A failure gives the upload up and deletes its file: the disk is probably full. */
export async function writeTempChunk({ id, data }: { id: string; data: Uint8Array }): Promise<true> {
  const upload = tempWrites.get(id);
  if (!upload) throw new Error(`zapis w kawałkach: nieznany plik ${id}`);
  try {
    await upload.file.writeFile(data);
  } catch (error) {
    await writeTempEnd({ id }).catch(() => {});
    await rm(id, { force: true });
    throw error;
  }
  return true;
}

export async function writeTempEnd({ id }: { id: string }): Promise<string> {
  const upload = tempWrites.get(id);
  tempWrites.delete(id);
  upload?.release();
  await upload?.file.close();
  return id;
}

export async function tempInfo(): Promise<TempInfo> {
  const info = { files: 0, bytes: 0, dir: state.TEMP_DIR };
  for (const name of await namesInTemp()) {
    const entry = await lstat(join(state.TEMP_DIR, name)).catch(() => null);
    if (!entry?.isFile()) continue;
    info.files++;
    info.bytes += entry.size;
  }
  return info;
}

/** Deletes everything but the protected names and what is in use; the page names the files that it plays. */
export async function tempClean(played: string[] = []): Promise<FolderUse> {
  const releases = played.map(keepFile);
  await audioCache.clear();
  const deleted = await deleteFromTemp(() => true);
  for (const release of releases) release();
  await state.window?.clearCache().catch(() => {});
  // Earlier versions left it behind.
  await rm(join(programFolder(), 'zx-debug.log'), { force: true }).catch(() => {});
  return deleted;
}

/** Deletes what has not been touched for a week. */
export async function sprzatajStareTemp(): Promise<FolderUse> {
  const oldest = Date.now() - TEMP_MAX_DNI * DAY_MS;
  const deleted = await deleteFromTemp((changed) => changed <= oldest);
  if (deleted.files) {
    const megabytes = (deleted.bytes / 1024 / 1024).toFixed(1);
    console.log(
      `[temp] usunięto ${deleted.files} plików starszych niż ${TEMP_MAX_DNI} dni (${megabytes} MB)`,
    );
  }
  return deleted;
}

async function deleteFromTemp(mayGo: (changedMs: number) => boolean): Promise<FolderUse> {
  const deleted = { files: 0, bytes: 0 };
  for (const name of await namesInTemp()) {
    const path = join(state.TEMP_DIR, name);
    if (PROTECTED.test(name) || inUse(path)) continue;
    try {
      const entry = await lstat(path);
      if (!mayGo(entry.mtimeMs)) continue;
      await rm(path, { recursive: true });
      deleted.files++;
      if (entry.isFile()) deleted.bytes += entry.size;
    } catch {
      // Another program holds it; the next clean-up tries again.
    }
  }
  return deleted;
}

const namesInTemp = () => readdir(state.TEMP_DIR).catch(() => []);
