// Keeps the open project and its files where they are while a film is being made of them, or a recording for them.
import { U } from '../../base/u';
import { Exporter } from '../../export/exporter';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { PWidgetEditor } from '../../plugins/maker/maker';
import { ScreenRec } from '../../recording/capture/screen-rec';
import { Voice } from '../../recording/voice/voice';

/** While a widget is made, the film can't give its place to another one. */
export function widgetIsOpen(): boolean {
  if (PWidgetEditor.active) U.toast(I18N.t('pwe.finishFirst'), true);
  return PWidgetEditor.active;
}

/** For commands that mean the film, which is set aside while a widget is made. */
export const ofFilm = (run: () => unknown) => (): void => {
  if (!widgetIsOpen()) run();
};

/** Also while a job runs, whose result a project that is set aside would miss. */
export function projectIsBusy(): boolean {
  if (filesAreHeld()) return true;
  if (U.progress._shown || S._loading) U.toast(I18N.t('diag.cleanTempJob'), true);
  else return false;
  return true;
}

/** The user has been told why what they want can't be done now. */
export function filesAreHeld(): boolean {
  if (Exporter.running) U.toast(I18N.t('diag.cleanTempBusy'), true);
  else if (ScreenRec.busy || Voice.busy) U.toast(I18N.t('screenrec.holdsProject'), true);
  else return false;
  return true;
}
