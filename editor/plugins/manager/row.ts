// A plugin in the window of plugins: what it is, and what can be done with it.
import type { WidgetDefinition } from '../../../common/bridge';
import { own } from '../../../common/records';
import { zx } from '../../base/bridge';
import { closeDialog } from '../../base/window/dialogs/dialogs';
import { el, nameAfter, textEl, tickBox } from '../../base/window/elements';
import { icon, iconButton } from '../../base/window/icons';
import { U } from '../../base/u';
import { fileName, freshAddress } from '../../base/values/paths';
import { I18N } from '../../i18n/i18n';
import { instancesOf } from '../clip/instances';
import { editWidget } from '../maker/edit-widget';
import { state as maker } from '../maker/state';
import { type Plugin, Plugins } from '../plugins';
import { forgiveEndless } from '../registry/load';
import { devSettingsDialog } from './created';
import { deleteDevPlugin, deleteDevWidget } from './delete-created';
import { opisBledow, refused } from './errors';
import { heading, SIGNER, widgetName } from './parts';

const MOST_ERRORS = 4;
const MOST_PACK_ERRORS = 3;

const shownName = (plugin: Plugin): string => Plugins.name(plugin) || plugin.folder || '?';

// An installed plugin's key is its id, whatever a damaged manifest says.

async function setEnabled({ klucz: id }: Plugin, on: boolean): Promise<void> {
  const isSet = await zx.plugins.setEnabled({ id, on }).catch(() => false);
  if (!isSet) U.toast(I18N.t('plugins.saveFailed'), true);
  if (on) forgiveEndless();
  void Plugins.reload();
}

async function uninstall(plugin: Plugin): Promise<void> {
  const { t } = I18N;
  const { klucz: id } = plugin;
  const name = shownName(plugin);
  const n = instancesOf(id).length;
  const question = n > 0 ? 'plugins.removeUsedQuestion' : 'plugins.removeQuestion';
  if (!(await zx.confirmLoss(t(question, { name, n }), t('plugins.remove')))) return;
  if (await zx.plugins.remove(id).catch(() => false)) U.toast(t('plugins.removed', { name }));
  else U.toast(t('plugins.deleteFailed', { msg: '?' }), true);
  void Plugins.reload();
}

async function pack({ folder }: Plugin): Promise<void> {
  const answer = await zx.plugins.pack(folder!).catch(refused);
  if (answer.ok) U.toast(I18N.t('plugins.packed', { file: fileName(answer.plik) }));
  else if (!('anulowano' in answer)) {
    const errors = opisBledow('bledy' in answer ? answer.bledy : [answer.blad]);
    U.toast(`${I18N.t('plugins.packFailed')} ${errors.slice(0, MOST_PACK_ERRORS).join(' · ')}`, true);
  }
}

const danger = (title: string, run: () => unknown): HTMLElement => {
  const made = iconButton('trash', title, () => void run());
  made.classList.add('danger');
  return made;
};

const folderButton = ({ klucz }: Plugin): HTMLElement =>
  iconButton('folder', I18N.t('plugins.showFolder'), () => void zx.plugins.openFolder(klucz));

function packButton(plugin: Plugin): HTMLElement {
  const made = textEl('button', 'btn small', I18N.t('plugins.pack'));
  made.title = I18N.t('plugins.packTip');
  made.prepend(icon('package'));
  made.addEventListener('click', () => void pack(plugin));
  return made;
}

function actions(plugin: Plugin): HTMLElement[] {
  const { t } = I18N;
  const { zrodlo, pusty } = plugin;
  if (zrodlo === 'installed')
    return [
      tickBox(t('plugins.enabled'), plugin.wlaczony, (isOn) => void setEnabled(plugin, isOn)),
      folderButton(plugin),
      danger(t('plugins.remove'), () => uninstall(plugin)),
    ];
  if (zrodlo === 'embedded') return [folderButton(plugin)];
  // What is tried out has no folder.
  if (zrodlo === 'test') return [];
  return [
    iconButton('settings', t('plugins.devSettings'), () => devSettingsDialog(plugin)),
    ...(pusty ? [] : [packButton(plugin)]),
    folderButton(plugin),
    danger(t('plugins.deleteDev'), () => deleteDevPlugin(plugin)),
  ];
}

function badges({ zrodlo, podpis, manifest }: Plugin): HTMLElement[] {
  const { t } = I18N;
  const badge = (text: string, title = '') => Object.assign(textEl('span', 'plugin-badge', text), { title });
  return [
    ...(zrodlo === 'embedded' ? [badge(t('plugins.badgeEmbedded'))] : []),
    ...(podpis.stan === 'ok' ? [badge(`✔ ${t('plugins.signed')}`, SIGNER)] : []),
    ...(manifest.logic ? [badge(`⚙ ${t('plugins.hasLogic')}`, t('plugins.logicTip'))] : []),
  ];
}

function picture({ sciezki }: Plugin): HTMLElement {
  const path = own(sciezki, 'icon.png');
  if (typeof path !== 'string') return textEl('span', 'plugin-icon', '🧩');
  return Object.assign(el('img', 'plugin-icon'), { src: freshAddress(path), alt: '', draggable: false });
}

/** While another widget is being edited the user is only told so. */
function editDevWidget(plugin: Plugin, widgetId: string): void {
  if (!maker.active) closeDialog('pluginsModal');
  void editWidget(plugin, widgetId);
}

function madeWidget(plugin: Plugin, def: WidgetDefinition): HTMLElement {
  const { t } = I18N;
  const item = widgetName(plugin, def);
  const name = item.textContent;
  item.append(iconButton('pencil', t('pwe.editWidget'), () => editDevWidget(plugin, def.id)));
  item.append(danger(t('plugins.deleteWidget'), () => deleteDevWidget(plugin, def.id)));
  nameAfter(name, item.querySelectorAll('button'));
  return item;
}

/** The widgets of a plugin that the user makes. */
function _listaWidzetowRoboczych(plugin: Plugin): HTMLElement[] {
  const { ok, manifest, widgets } = plugin;
  const defs = (manifest.widgets ?? []).flatMap(
    (id) => (own(widgets, id) as WidgetDefinition | undefined) ?? [],
  );
  if (defs.length > 0) {
    const list = el('div', 'plugin-widgets');
    list.append(...defs.map((def) => madeWidget(plugin, def)));
    return [list];
  }
  const { t } = I18N;
  return ok ? [textEl('p', 'hint', t('plugins.devNoWidgets', { btn: t('pwe.fromSelection') }))] : [];
}

export function _wiersz(plugin: Plugin): HTMLElement {
  const { ok, wlaczony, manifest, widgets, bledy, zrodlo } = plugin;
  const count = I18N.t('plugins.widgetsCount', { n: Object.keys(widgets).length });
  const main = heading(shownName(plugin), manifest, [count], badges(plugin));
  if (!ok) main.append(textEl('p', 'error', opisBledow(bledy.slice(0, MOST_ERRORS)).join(' · ')));
  if (zrodlo === 'dev') main.append(..._listaWidzetowRoboczych(plugin));
  const tools = el('div', 'plugin-tools');
  tools.append(...actions(plugin));
  const row = el('div', 'plugin-row');
  Object.assign(row, { role: 'group', ariaLabel: shownName(plugin) });
  row.classList.toggle('broken', !ok);
  row.classList.toggle('off', !wlaczony);
  row.append(picture(plugin), main, tools);
  return row;
}
