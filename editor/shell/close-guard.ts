// Answers the host when the window is about to close: unsaved work is asked about.
import { zx } from '../base/bridge';
import { U } from '../base/u';
import { Exporter } from '../export/exporter';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { autosaveTick, clearRecovery } from './autosave';
import { saveCurrent, saved } from './save';

async function mayClose(): Promise<boolean> {
  switch (await zx.closeChoice()) {
    case 'save':
      // Failed or cancelled: the window stays with the work in it.
      return saveCurrent();
    case 'discard':
      await clearRecovery();
      return true;
    default:
      return false;
  }
}

async function answerClose(): Promise<void> {
  try {
    // not built yet: leaves the editor of plugin widgets first
    // A project that is being opened lies whole on the disk, or in the recovery file.
    if (S._loading) return zx.closeAnswer({ status: 'close' });
    zx.closeAnswer({ status: 'asking' });
    if (Exporter.running) {
      if (!(await U.confirm(I18N.t('export.closeConfirm')))) return zx.closeAnswer({ status: 'cancel' });
      Exporter.cancel();
      // ffmpeg would outlive the program to finish what it got.
      await zx.exportCancel();
    }
    await saved();
    if (S.isDirty()) return zx.closeAnswer({ status: (await mayClose()) ? 'close' : 'cancel' });
    await clearRecovery();
  } catch (error) {
    // A window that can't be closed would be worse than one that closes without a question.
    console.warn('zamykanie:', error);
    await autosaveTick();
  }
  zx.closeAnswer({ status: 'close' });
}

export function initCloseGuard(): void {
  zx.on('closeRequest', () => void answerClose());
}
