// Tells of a newer version of the program: in a bar above the window's others, and in the About dialog.
import type { UpdateState, UpdateStatus } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { byId } from '../../base/window/elements';
import { U } from '../../base/u';
import { I18N, type TextKey } from '../../i18n/i18n';
import { state } from '../state';

/** What the About dialog answers to whoever asked for a check. */
const ANSWERS: Partial<Record<UpdateStatus, TextKey>> = {
  checking: 'update.checking',
  current: 'update.upToDate',
  available: 'update.foundNew',
  error: 'update.checkFailed',
  disabled: 'update.unavailable',
};

function setUpdateCheckMsg(text: string): void {
  byId('updateCheckMsg').textContent = text;
}

function downloadMessage({ percent, retryIn, attempt = 1, maxAttempts }: UpdateState): string {
  const count = { n: attempt, max: maxAttempts || attempt };
  if (retryIn) return I18N.t('update.retrying', { s: retryIn, ...count });
  const progress = I18N.t('update.downloading', { pct: percent });
  return attempt > 1 ? `${progress} ${I18N.t('update.attempt', count)}` : progress;
}

/** "" for what needn't disturb anybody. */
function barMessage(update: UpdateState): string {
  const v = update.version ?? '';
  switch (update.status) {
    case 'available':
      return I18N.t('update.available', { v });
    case 'downloading':
      return downloadMessage(update);
    case 'downloadFailed':
      return I18N.t('update.downloadFailed', { v });
    case 'downloaded':
      return I18N.t('update.ready', { v });
    default:
      return '';
  }
}

function renderUpdateBar(update: UpdateState): void {
  state._updateState = update;
  const { status } = update;
  const answer = update.silent === false && ANSWERS[status];
  if (answer)
    setUpdateCheckMsg(I18N.t(answer, { v: (status === 'available' && update.version) || state.version }));

  const message = barMessage(update);
  byId('updateBar').hidden = !message || state._updateDismissed;
  byId('updateMsg').textContent = message;
  const failed = status === 'downloadFailed';
  const download = byId('updateDownload');
  download.hidden = !failed && status !== 'available';
  download.textContent = I18N.t(failed ? 'update.retry' : 'update.download');
  byId('updateInstall').hidden = status !== 'downloaded';
}

/** Without a refusal the program is about to end. */
async function install(): Promise<void> {
  const refusal = await zx.updateInstall().catch(() => 'notReady');
  if (refusal) U.toast(I18N.t(refusal === 'busy' ? 'update.busyExport' : 'update.installFailed'), true);
}

/** Whoever asks wants to see the bar again. What the check finds comes as a state. */
async function check(): Promise<void> {
  const button = byId<HTMLButtonElement>('btnCheckUpdate');
  state._updateDismissed = false;
  setUpdateCheckMsg(I18N.t('update.checking'));
  button.disabled = true;
  const started = await zx.updateCheck().catch(() => false);
  button.disabled = false;
  if (!started) setUpdateCheckMsg(I18N.t('update.unavailable'));
}

function hide(): void {
  state._updateDismissed = true;
  byId('updateBar').hidden = true;
}

export function wireUpdates(): void {
  byId('updateDownload').addEventListener('click', () => void zx.updateDownload().catch(console.warn));
  byId('updateInstall').addEventListener('click', () => void install());
  byId('updateDismiss').addEventListener('click', hide);
  byId('btnCheckUpdate').addEventListener('click', () => void check());
  zx.on('updateState', renderUpdateBar);
  zx.updateState().then(renderUpdateBar, () => {});
  I18N.onChange(() => {
    // An answer that no state repeats would stay in the old language.
    setUpdateCheckMsg('');
    if (state._updateState) renderUpdateBar(state._updateState);
  });
}
