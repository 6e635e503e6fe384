// Makes the script of a widget, for the user to go on from.
import { mkdir } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { rodzajPliku } from '../../../common/plugins/entries';
import { logicTemplate } from '../../../common/plugins/logic-template';
import { writeFileSafely } from '../../../desktop/safe-write';
import { fileExists } from '../../files/read-files';
import { state } from '../../state';
import { czytajManifest, folderDev, writeManifest } from './folder';

/** Writes a script to begin with, where there is none yet. */
export async function utworzLogike(o: { folder: string; file: string }): Promise<{ ok: boolean }> {
  const folder = folderDev(o.folder);
  if (!folder || rodzajPliku(String(o.file)) !== 'logika') return { ok: false };
  const manifest = await czytajManifest(folder);
  const path = join(folder, o.file);
  if (!(await fileExists(path))) {
    await mkdir(dirname(path), { recursive: true });
    await writeFileSafely(path, logicTemplate(state.currentLang));
  }
  await writeManifest(folder, { ...manifest, logic: true });
  // Never opened: on Windows the program for its ending would run it.
  state.shell!.showItem(path);
  return { ok: true };
}
