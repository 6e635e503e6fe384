// The window in which the user sees all plugins, and installs, removes and makes them.
import { zx } from '../../base/bridge';
import { sitePage, setLink } from '../../base/program-links';
import { openDialog } from '../../base/window/dialogs/dialogs';
import { byId, refill, textEl } from '../../base/window/elements';
import { U } from '../../base/u';
import { I18N, type TextKey } from '../../i18n/i18n';
import { Library } from '../../library/library';
import { forgetStills } from '../../library/looks/tile-picture';
import { createFromSelection } from '../maker/from-selection';
import { madePlugins } from '../maker/state';
import { type Plugin, Plugins } from '../plugins';
import { forgiveEndless } from '../registry/load';
import { PLogic } from '../sandbox/logic';
import { clearConsole, followLog, onLog } from './console';
import { newDevPlugin, setDevMode } from './created';
import { installDialog, installFromPath } from './install';
import { _wiersz } from './row';

const isOpen = (): boolean => byId('pluginsModal').classList.contains('open');

function fill(id: string, plugins: Plugin[], none: TextKey): void {
  refill(byId(id), plugins.length > 0 ? plugins.map(_wiersz) : [textEl('p', 'dim', I18N.t(none))]);
}

const gallery = sitePage('/pluginy');

function renderManager(): void {
  byId<HTMLInputElement>('pluginsDevMode').checked = Plugins.devMode;
  byId('pluginsDevSection').hidden = !Plugins.devMode;
  fill(
    'pluginsList',
    Plugins.list.filter(({ zrodlo }) => zrodlo !== 'dev'),
    gallery ? 'plugins.empty' : 'plugins.emptyNoGallery',
  );
  fill('pluginsDevList', madePlugins(), 'plugins.devEmpty');
  onLog();
}

export function openManager(): void {
  // First, as the console can only scroll to its end where it is seen.
  openDialog('pluginsModal');
  renderManager();
}

async function reload(): Promise<void> {
  forgiveEndless();
  forgetStills();
  await Plugins.reload();
  U.toast(I18N.t('plugins.reloaded'));
}

export function wire(): void {
  const onClick = (id: string, run: () => unknown) => byId(id).addEventListener('click', () => void run());
  onClick('pluginsInstall', installDialog);
  onClick('pluginsFolder', () => zx.plugins.openFolder('installed'));
  onClick('pluginsNew', () => newDevPlugin());
  onClick('pluginsDevFolder', () => zx.plugins.openFolder('dev'));
  onClick('pluginsReload', reload);
  onClick('pluginsConsoleClear', clearConsole);
  onClick('pluginsManage', openManager);
  onClick('pluginsFromSelection', createFromSelection);
  setLink('pluginsGallery', gallery);
  const devMode = byId<HTMLInputElement>('pluginsDevMode');
  devMode.addEventListener('change', () => {
    void setDevMode(devMode.checked).then(() => (devMode.checked = Plugins.devMode));
  });

  const refresh = (): void => {
    if (isOpen()) renderManager();
  };
  Plugins.onReload.push(refresh);
  I18N.onChange(refresh);
  PLogic.onLine.push(followLog);
  Library.installFromPath = installFromPath;
}
