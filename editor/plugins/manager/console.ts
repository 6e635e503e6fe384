// The console in the window of plugins: what their logic says, and where it fails.
import { byId, textEl } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { Plugins } from '../plugins';
import { PLogic } from '../sandbox/logic';

const MOST_SHOWN = 80;

export function onLog(): void {
  if (!Plugins.devMode) return;
  const box = byId('pluginsConsole');
  const lines = PLogic.logi.slice(-MOST_SHOWN).map(({ czas, plugin, tekst, blad }) => {
    const time = new Date(czas).toLocaleTimeString();
    return textEl('div', blad ? 'error' : '', `${time} [${plugin}] ${tekst}`);
  });
  box.replaceChildren(...(lines.length > 0 ? lines : [textEl('div', 'dim', I18N.t('plugins.consoleEmpty'))]));
  box.scrollTop = box.scrollHeight;
}

let isWaiting = false;

/** Logic may write hundreds of lines for each frame of a film that plays. */
export function followLog(): void {
  if (isWaiting || !byId('pluginsModal').classList.contains('open')) return;
  isWaiting = true;
  requestAnimationFrame(() => {
    isWaiting = false;
    onLog();
  });
}

export function clearConsole(): void {
  PLogic.logi.length = 0;
  onLog();
}
