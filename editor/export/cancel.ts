// The Cancel button of the export dialog.
import { zx } from '../base/bridge';
import { closeDialog } from '../base/window/dialogs/dialogs';
import { byId } from '../base/window/elements';
import { I18N } from '../i18n/i18n';
import { state } from './state';

export const cancelled = (): Error => new Error(I18N.t('export.cancelled'));

/** For `unless`. */
export const isCancelled = (): Error | false => state._cancel && cancelled();

/** Also ends an export that still asks its questions. */
export function cancel(): void {
  state._cancel = true;
  if (!state.running) {
    closeDialog('exportModal');
    return;
  }
  zx.jobCancel('exportSource').catch(() => {});
  // At once: a film that becomes whole in the next moment would still replace the older one.
  zx.exportCancel().catch(() => {});
  byId('expProgressText').textContent = I18N.t('export.cancelling');
}
