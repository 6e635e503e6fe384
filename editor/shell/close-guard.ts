// Answers the host when the window is about to close.
import { hostText } from '../../common/host-texts';
import { ask } from '../../desktop/page/ask';
import { zx } from '../base/bridge';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';

// not built yet: saving; until then the question is whether to close without it
async function closeWithoutSaving(): Promise<boolean> {
  const text = (key: 'closeDetail' | 'closeDiscard' | 'closeCancel') => hostText(I18N.lang, key);
  const buttons = [text('closeCancel'), text('closeDiscard')];
  return (await ask({ message: text('closeDetail'), buttons, cancel: 0 })) === 1;
}

async function answerClose(): Promise<void> {
  if (!S.isDirty()) return zx.closeAnswer({ status: 'close' });
  zx.closeAnswer({ status: 'asking' });
  zx.closeAnswer({ status: (await closeWithoutSaving()) ? 'close' : 'cancel' });
}

export function initCloseGuard(): void {
  zx.on('closeRequest', () => void answerClose());
}
