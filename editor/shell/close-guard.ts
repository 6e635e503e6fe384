// Answers the host when the window is about to close.
import { zx } from '../base/bridge';
import { hostText } from '../../common/host-texts';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';

async function answerClose(): Promise<void> {
  if (!S.isDirty()) return zx.closeAnswer({ status: 'close' });
  zx.closeAnswer({ status: 'asking' });
  // not built yet: saving; until then the question is whether to close without it
  const text = (key: 'closeDetail' | 'closeDiscard' | 'closeCancel') => hostText(I18N.lang, key);
  const discard = await zx.ask(text('closeDetail'), '', text('closeDiscard'), text('closeCancel'));
  zx.closeAnswer({ status: discard ? 'close' : 'cancel' });
}

export function initCloseGuard(): void {
  zx.on('closeRequest', () => void answerClose());
}
