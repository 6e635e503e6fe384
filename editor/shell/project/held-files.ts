// Keeps the open project and its files where they are while a film is being made of them.
import { U } from '../../base/u';
import { Exporter } from '../../export/exporter';
import { I18N } from '../../i18n/i18n';

/** The user has been told why what they want can't be done now. */
export function exportHoldsFiles(): boolean {
  // not built yet: a recording holds them too
  if (Exporter.running) U.toast(I18N.t('diag.cleanTempBusy'), true);
  return Exporter.running;
}
