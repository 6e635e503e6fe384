// Makes a package file of a plugin, for others to install.
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { version } from '../../../package.json';
import type { PluginApi } from '../../../common/bridge';
import { bezpiecznaSciezka } from '../../../common/plugins/entries';
import { LIMITY, PACKAGE_ENDING } from '../../../common/plugins/format';
import { fileSize } from '../../files/paths';
import { writeUserFile } from '../../files/user-file';
import { state } from '../../state';
import { sprawdzPaczke } from '../package/check';
import { czytaj, zapisz, ZipError, type Files } from '../package/zip';
import { listaPlikow } from '../read-folder';
import { existingDev } from './folder';

export const PACKAGES = { name: 'Tavelo plugin', extensions: [PACKAGE_ENDING] };

/** Throws a `ZipError` for what no installation would accept. */
async function pakujFolder(folder: string): Promise<{ archive: Buffer; files: Files }> {
  const files: Files = new Map();
  let total = 0;
  for (const name of await listaPlikow(folder, LIMITY.plikow + 1)) {
    // Only the gallery signs.
    if (!bezpiecznaSciezka(name) || name === 'signature.json') continue;
    const path = join(folder, name);
    const size = await fileSize(path);
    total += size;
    if (size > LIMITY.plik || total > LIMITY.razem) throw new ZipError('rozmiar', `plik za duży: ${name}`);
    files.set(name, await readFile(path));
  }
  const archive = zapisz(files);
  czytaj(archive);
  return { archive, files };
}

export async function spakuj(name: string): ReturnType<PluginApi['pack']> {
  const folder = await existingDev(name);
  if (!folder) return { ok: false, bledy: ['brak pluginu'] };
  const packed = await pakujFolder(folder).catch((error: unknown) => {
    if (error instanceof ZipError) return error;
    throw error;
  });
  if (packed instanceof ZipError) return { ok: false, bledy: [packed.message] };
  const { ok, bledy, manifest } = sprawdzPaczke(packed.files, { wersjaProgramu: version });
  if (!ok) return { ok, bledy };
  const plik = await state.dialogs!.save({
    title: 'Tavelo',
    defaultName: join(state.documentsFolder, `${manifest!.id}-${manifest!.version}.${PACKAGE_ENDING}`),
    filters: [PACKAGES],
  });
  if (!plik) return { ok: false, anulowano: true };
  await writeUserFile(plik, packed.archive);
  state.shell!.showItem(plik);
  return { ok: true, plik };
}
