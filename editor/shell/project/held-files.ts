// Keeps the open project and its files where they are while a film is being made of them, or a recording for them.
import { U } from '../../base/u';
import { Exporter } from '../../export/exporter';
import { I18N } from '../../i18n/i18n';
import { ScreenRec } from '../../recording/capture/screen-rec';
import { Voice } from '../../recording/voice/voice';

/** The user has been told why what they want can't be done now. */
export function filesAreHeld(): boolean {
  if (Exporter.running) U.toast(I18N.t('diag.cleanTempBusy'), true);
  else if (ScreenRec.busy || Voice.busy) U.toast(I18N.t('screenrec.holdsProject'), true);
  else return false;
  return true;
}
