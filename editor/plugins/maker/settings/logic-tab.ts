// The script of the widget, which its maker writes in a text editor.
import { zx } from '../../../base/bridge';
import { textEl } from '../../../base/window/elements';
import { U } from '../../../base/u';
import { I18N } from '../../../i18n/i18n';
import { note } from '../../manager/parts';
import { Plugins } from '../../plugins';
import { save } from '../save';
import { state, targetPlugin } from '../state';
import { hintText, smallButton, type Tab, _wiersz } from './controls';
import { _wyjsciaLogiki } from './sources';

export const _tabLogika: Tab = (def, again) => {
  const { t } = I18N;
  const { target } = state._ed!;
  const hint = hintText(t('pwe.logicHint'));
  // Without a target there is no folder to put the script in, so the tab stops at a warning. The
  // code below relies on `target` being set.
  if (!target) return [hint, note('warning', t('pwe.logicNeedsSave'))];
  // A script already attached keeps its path. Otherwise the id names it, with every character
  // other than ASCII letters, digits, "_" and "-" replaced: "my clock.2" gives
  // logic/my_clock_2.js.
  const file = def.logic ?? `logic/${target.widgetId.replace(/[^\w-]/g, '_')}.js`;
  const create = async (): Promise<void> => {
    // Runs for both labels of the button, "show" as well as "create". A thrown error becomes null
    // and ends like a refusal: with a message, and with the widget unchanged.
    const answer = await zx.plugins.createLogic({ folder: target.folder, file }).catch(() => null);
    if (!answer?.ok) return U.toast(t('pwe.logicFailed'), true);
    // Set only after success, and before `save`, so that the saved widget names its script.
    def.logic = file;
    again();
    await save();
  };
  const detach = (): void => {
    // Only the reference goes; nothing here deletes the file.
    delete def.logic;
    again();
  };
  const tools = _wiersz(
    textEl('b', 'pwe-layer', `📄 ${file}`),
    smallButton(t(def.logic ? 'pwe.logicShow' : 'pwe.logicCreate'), create),
  );
  if (!def.logic) return [hint, tools];
  tools.append(smallButton(t('pwe.logicDetach'), detach));
  const plugin = targetPlugin();
  // An error can be shown only once the plugin is found and its script is known to Plugins.
  const error = plugin && Plugins.logic(plugin, def.logic)?.blad;
  const outputs = _wyjsciaLogiki(def).map((name) => `logic.${name}`);
  return [
    hint,
    tools,
    ...(error ? [note('bad', error)] : []),
    textEl('p', '', `${t('pwe.logicOutputs')} ${outputs.join(', ') || '—'}`),
    hintText(t('pwe.logicReload')),
  ];
};
