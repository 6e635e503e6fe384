// Lets the user choose a ".cube" file and puts it into the project's pool.
import { reason } from '../../base/failure';
import { U } from '../../base/u';
import { pickFile } from '../../base/window/dialogs/pick-file';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { parseCube } from './cube-file';
import { addLut } from './lut-pool';

const NAME_LENGTH = 40;

async function load(file: File): Promise<string | null> {
  const { project } = S;
  const lut = parseCube(await file.text());
  // Another project was opened meanwhile.
  if (S.project !== project) return null;
  const name = file.name.replace(/\.cube$/i, '').slice(0, NAME_LENGTH);
  U.toast(I18N.t('colorgrade.lutLoaded', { name, n: lut.size }));
  return addLut({ ...lut, name });
}

/** `onDone` gets the table's id; it isn't called when nothing was chosen or the file can't be read. */
export function pickLutFile(onDone: (id: string) => unknown): void {
  pickFile('.cube,.CUBE', async (file) => {
    try {
      const id = await load(file);
      if (id) await onDone(id);
    } catch (error) {
      U.toast(I18N.t('colorgrade.lutError', { msg: reason(error) }), true);
    }
  });
}
