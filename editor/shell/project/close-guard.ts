// Answers the host when the window is about to close: unsaved work is asked about.
import { zx } from '../../base/bridge';
import { takeTyped } from '../../base/window/elements';
import { Exporter } from '../../export/exporter';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { PWidgetEditor } from '../../plugins/maker/maker';
import { ScreenRec } from '../../recording/capture/screen-rec';
import { Voice } from '../../recording/voice/voice';
import { autosaveTick, clearRecovery, dropUnsaved } from './autosave';
import { saveCurrent, saved } from './save';
import { state } from '../state';

async function mayClose(): Promise<boolean> {
  // Who ends the session doesn't wait for an answer.
  void autosaveTick();
  switch (await zx.closeChoice()) {
    case 'save':
      // Failed or cancelled: the window stays with the work in it. What came in meanwhile is saved too.
      return (await saveCurrent()) && (!S.isDirty() || saveCurrent());
    case 'discard':
      await dropUnsaved();
      return true;
    default:
      return false;
  }
}

async function answerClose(): Promise<void> {
  try {
    // What is being opened or offered lies whole on the disk.
    if (S._loading || state._isOffering) return zx.closeAnswer({ status: 'close' });
    zx.closeAnswer({ status: 'asking' });
    takeTyped();
    // No key reaches it behind a question.
    if (Playback.playing) Playback.pause();
    if (Exporter.running) {
      const isGivenUp = await zx.confirmLoss(
        I18N.t('export.closeConfirm'),
        I18N.t('export.stopAndClose'),
        I18N.t('export.goOn'),
      );
      if (!isGivenUp) return zx.closeAnswer({ status: 'cancel' });
      Exporter.cancel();
      // ffmpeg would outlive the program to finish what it got.
      await zx.exportCancel();
    }
    await Promise.all([ScreenRec.end(), Voice.end()]);
    if (!(await PWidgetEditor.mayClose())) return zx.closeAnswer({ status: 'cancel' });
    PWidgetEditor.forceExit();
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
