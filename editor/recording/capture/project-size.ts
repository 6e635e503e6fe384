// Offers to export the project with as many lines as its recording has: scaled text loses its sharpness.
import { hostText } from '../../../common/host-texts';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';

/** Lines that a recording may lack, like those of a taskbar's edge. */
const TOLERANCE = 8;

export async function _suggestProjectRes({ width: w, height: h }: MediaItem): Promise<void> {
  const { project } = S;
  const res = S.projectRes();
  const fitting = S.RES_LIST.findLast((lines) => lines <= (h ?? 0) + TOLERANCE);
  if (!fitting || fitting === res) return;
  const question = I18N.t('screenrec.resMismatch', { w: w, h: h, res, nowa: fitting });
  if (!(await zx.confirmLoss(question, hostText(I18N.lang, 'yes'), hostText(I18N.lang, 'no')))) return;
  if (S.project !== project) return;
  project.res = fitting;
  S.saveDefaults(project.ratio, project.fps, fitting);
  S.emit('project');
  U.toast(I18N.t('screenrec.resMatched', { res: fitting }));
}
