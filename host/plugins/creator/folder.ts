// The folder of a plugin that the user makes, and its manifest.
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { bezpiecznaSciezka } from '../../../common/plugins/entries';
import { isRecord } from '../../../common/records';
import { writeFileSafely } from '../../../desktop/safe-write';
import { exists } from '../../files/paths';
import { fileExists } from '../../files/read-files';
import { state } from '../../state';
import { katalogiPluginow } from '../list';
import { creatorFolder } from '../places';

/** As it stands in the file: it may lack fields and hold unknown ones. */
export type RawManifest = Record<string, unknown>;

/** Null for a name that is no folder's name. */
export const folderDev = (name: unknown): string | null =>
  typeof name === 'string' && /^[A-Za-z\d _-][A-Za-z\d _.-]{0,59}$/.test(name) && bezpiecznaSciezka(name)
    ? join(creatorFolder(), name)
    : null;

/** Null when no plugin lies there. */
export async function existingDev(name: unknown): Promise<string | null> {
  const folder = folderDev(name);
  return folder && (await fileExists(join(folder, 'manifest.json'))) ? folder : null;
}

/** Rejects when there is none that can be read. */
export async function czytajManifest(folder: string): Promise<RawManifest> {
  // Some text editors begin a file with a mark of the byte order, which the decoder drops.
  const text = new TextDecoder().decode(await readFile(join(folder, 'manifest.json')));
  const manifest: unknown = JSON.parse(text);
  if (!isRecord(manifest)) throw new Error('to nie jest obiekt');
  return manifest;
}

export const writeManifest = (folder: string, manifest: RawManifest): Promise<void> =>
  writeFileSafely(join(folder, 'manifest.json'), JSON.stringify(manifest, null, 2));

export const widgetsOf = ({ widgets }: RawManifest): unknown[] => (Array.isArray(widgets) ? widgets : []);

/** Whether the path has gone to the system's bin. */
export async function doKosza(path: string): Promise<boolean> {
  try {
    await state.shell!.trash(path);
  } catch {
    return false;
  }
  return !(await exists(path));
}

export async function usunRoboczy(name: string): Promise<{ ok: true } | { ok: false; blad: string }> {
  const folder = await existingDev(name);
  if (!folder) return { ok: false, blad: 'brak pluginu' };
  if (!(await doKosza(folder))) return { ok: false, blad: 'kosz' };
  for (const [key, known] of katalogiPluginow) if (known === folder) katalogiPluginow.delete(key);
  return { ok: true };
}
