// After a crash in the middle of a recording: brings what was recorded until then into the library.
import { zx } from '../base/bridge';
import { U } from '../base/u';
import { dirName, fileName } from '../base/values/paths';
import { I18N } from '../i18n/i18n';
import { Media } from '../media/media';

export async function offerRescued(): Promise<void> {
  const paths = await zx.rescueRecordings();
  if (paths.length === 0) return;
  const values = { names: paths.map(fileName).join(', '), folder: dirName(paths[0]) };
  const question = I18N.t('screenrec.rescued', values);
  if (!(await U.ask(question, I18N.t('screenrec.takeRescued'), I18N.t('screenrec.leaveRescued')))) return;
  for (const path of paths) await Media.importPath(path);
}
