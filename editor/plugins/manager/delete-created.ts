// Puts what the user has made into the system's bin, once the user knows what that means for the open project.
import type { WidgetDefinition } from '../../../common/bridge';
import { own } from '../../../common/records';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { instancesOf } from '../clip/instances';
import { resolve } from '../clip/resolve';
import { isEdited } from '../maker/state';
import { type Plugin, Plugins } from '../plugins';
import { refused } from './errors';

/** How many clips lose their widget; those that another copy of the plugin draws go on working. */
export const _uzyciaRoboczego = ({ klucz, manifest }: Plugin, widgetId?: string): number =>
  instancesOf(manifest.id ?? '').filter(
    (clip) =>
      (widgetId === undefined || clip.pw!.widget === widgetId) && resolve(clip)?.plugin.klucz === klucz,
  ).length;

/** The widget editor has it open, which the user has been told. */
function isHeld(plugin: Plugin, widgetId?: string): boolean {
  const isOpen = isEdited(plugin, widgetId);
  if (isOpen) U.toast(I18N.t('plugins.deleteWhileEditing'), true);
  return isOpen;
}

const failed = (why: string): false => {
  U.toast(I18N.t('plugins.deleteFailed', { msg: why || '?' }), true);
  return false;
};

/** True when it was deleted. */
export async function deleteDevWidget(plugin: Plugin, widgetId: string): Promise<boolean> {
  const { t } = I18N;
  const def = own(plugin.widgets, widgetId) as WidgetDefinition | undefined;
  if (!def || isHeld(plugin, widgetId)) return false;
  const n = _uzyciaRoboczego(plugin, widgetId);
  const name = Plugins.t(plugin, def.name, def.id);
  const question = n > 0 ? 'plugins.deleteWidgetUsedQuestion' : 'plugins.deleteWidgetQuestion';
  const asked = t(question, { name, plugin: Plugins.name(plugin), n });
  if (!(await zx.confirmLoss(asked, t('pwf.delete')))) return false;
  const answer = await zx.plugins.deleteWidget({ folder: plugin.folder!, id: widgetId }).catch(refused);
  if (!answer.ok) return failed(answer.blad);
  await Plugins.reload();
  U.toast(`🗑 ${t(answer.kosz ? 'plugins.widgetDeleted' : 'plugins.widgetDeletedNoTrash', { name })}`);
  return true;
}

export async function deleteDevPlugin(plugin: Plugin): Promise<boolean> {
  const { t } = I18N;
  if (isHeld(plugin)) return false;
  const folder = plugin.folder!;
  const name = Plugins.name(plugin) || folder;
  const n = _uzyciaRoboczego(plugin);
  const question = n > 0 ? 'plugins.deleteDevUsedQuestion' : 'plugins.deleteDevQuestion';
  const w = Object.keys(plugin.widgets).length;
  if (!(await zx.confirmLoss(t(question, { name, w, n }), t('pwf.delete')))) return false;
  const answer = await zx.plugins.removeCreated(folder).catch(refused);
  if (answer.ok) {
    await Plugins.reload();
    U.toast(`🗑 ${t('plugins.devDeleted', { name })}`);
    return true;
  }
  if (answer.blad !== 'kosz') return failed(answer.blad);
  // It can't be taken back from there, so that step is left to the user.
  U.toast(t('plugins.trashFailed', { name }), true);
  void zx.plugins.openFolder(plugin.klucz);
  return false;
}
