// Asks in which plugin a new widget is saved, and under which id.
import { fits, RE_ID } from '../../../common/plugins/patterns';
import { zx } from '../../base/bridge';
import { el, textEl } from '../../base/window/elements';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { newDevPlugin } from '../manager/created';
import { button, keepKeys, makeDialog } from '../manager/text-prompt';
import { Plugins } from '../plugins';
import { freeName, _slug } from './names';
import { labelled } from './settings/controls';
import { madePlugins, state, type Target } from './state';

/** The folder of the plugin that was made last to save a widget in. */
let newest = '';

/** Null when the user cancels, or first makes a plugin: then `again` is called. */
export function _wybierzCel(again: () => unknown): Promise<Target | null> {
  const { t } = I18N;
  const plugins = madePlugins();
  const hasPlugin = plugins.length > 0;
  return new Promise((resolve) => {
    const { body, foot, close } = makeDialog(t('pwe.saveTitle'), () => resolve(null));
    body.append(textEl('p', 'hint', t(hasPlugin ? 'pwe.saveHint' : 'pwe.noDevPlugins')));
    const chosen = el('select');
    chosen.append(
      ...plugins.map((plugin) => new Option(Plugins.name(plugin) || plugin.folder!, plugin.folder!)),
    );
    // The remembered folder is chosen only while it is still in the list; a select given an
    // unknown value would have nothing selected.
    if (plugins.some(({ folder }) => folder === newest)) chosen.value = newest;
    const id = el('input');
    id.spellcheck = false;
    keepKeys(id);
    // Looked up at each call, so it follows the select; undefined when there is no plugin.
    const pluginNow = () => plugins.find(({ folder }) => folder === chosen.value);
    // One with a fault is only in the manifest.
    const hasWidget = (name: string): boolean => pluginNow()?.manifest.widgets?.includes(name) ?? false;
    // Proposes an id made from the widget's name that the chosen plugin doesn't use yet. It runs
    // again when another plugin is chosen, and then overwrites whatever was typed.
    const propose = (): void => {
      id.value = freeName(_slug(Plugins.t(null, state._ed!.def.name), 'widzet'), hasWidget);
    };
    propose();
    chosen.addEventListener('change', propose);

    const take = async (): Promise<void> => {
      const widgetId = id.value.trim().toLowerCase();
      if (!fits(widgetId, RE_ID)) return U.toast(t('pwe.badId'), true);
      const names = { id: widgetId, plugin: Plugins.name(pluginNow()!) };
      // Only an id that the plugin already has needs a confirmation. When that is refused, the
      // dialog stays open and the promise stays pending, so another id can be typed.
      if (
        hasWidget(widgetId) &&
        !(await zx.confirmLoss(t('pwe.replaceWidget', names), t('app.replaceProject')))
      )
        return;
      // Must come before close(), which resolves with null: a promise keeps the first value it is
      // given.
      resolve({ folder: chosen.value, widgetId });
      close();
    };
    // Closing first gives the waiting caller its null. The folder is remembered before again()
    // runs, so that a dialog opened from there has the new plugin chosen.
    const make = (): void => {
      close();
      newDevPlugin((folder) => {
        newest = folder;
        again();
      });
    };
    const save = button(t('pwe.save'), take, hasPlugin ? 'primary' : '');
    // With no plugin there is nothing to save into, and take() relies on pluginNow() finding one.
    save.disabled = !hasPlugin;
    const create = button(`＋ ${t('plugins.newPlugin')}`, make, hasPlugin ? '' : 'primary');
    if (hasPlugin) body.append(labelled(t('pwe.savePlugin'), chosen), labelled(t('pwe.saveWidgetId'), id));
    foot.append(create, button(t('plugins.cancel'), close), save);
  });
}
