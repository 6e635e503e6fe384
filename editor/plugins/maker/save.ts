// Saves the widget that is being made in a plugin of the user.
import { zx } from '../../base/bridge';
import { redraw } from '../../base/redraw';
import { el, takeTyped } from '../../base/window/elements';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { opisBledow, refused } from '../manager/errors';
import { button, makeDialog } from '../manager/text-prompt';
import { Plugins } from '../plugins';
import { zbierz } from './collect';
import { inTurn, state } from './state';
import { _wybierzCel } from './target';

/** Shows them where they can be copied. */
function _pokazBledy(title: string, texts: readonly string[]): void {
  const { body, foot, close } = makeDialog(title);
  body.append(Object.assign(el('textarea'), { rows: 10, readOnly: true, value: texts.join('\n') }));
  foot.append(button('OK', close, 'primary'));
}

/** The key for saving works over open dialogs too, and must not queue up more of them. */
let isAsking = false;

async function saveOnce(): Promise<boolean> {
  const { t } = I18N;
  const ed = state._ed;
  if (!state.active || !ed) return false;
  takeTyped();
  // Otherwise nobody would see the saved widget.
  if (!Plugins.devMode) {
    await zx.plugins.setCreatorMode(true).catch(console.warn);
    await Plugins.reload();
  }
  if (!ed.target) {
    isAsking = true;
    ed.target = await _wybierzCel(() => void save()).finally(() => (isAsking = false));
    // The plugin may have files of the same names.
    ed.copied.clear();
  }
  if (!ed.target || !state.active) return false;
  const { widget, assets, ostrzezenia } = zbierz();
  const { zmiany } = ed;
  const answer = await zx.plugins.saveWidget({ folder: ed.target.folder, widget, assets }).catch(refused);
  if (!answer.ok) {
    const errors = opisBledow('bledy' in answer ? answer.bledy : [answer.blad]);
    // A widget may have no layers only because none of its pictures could come into the plugin.
    _pokazBledy(t('pwe.saveFailed'), [...ostrzezenia, ...errors]);
    return false;
  }
  // Some may have come meanwhile.
  ed.zmiany -= zmiany;
  ed.zapisano = true;
  if (ostrzezenia.length > 0) U.toast(ostrzezenia.join(' · '), true);
  else U.toast(`💾 ${t('pwe.saved')}`);
  await Plugins.reload();
  redraw('maker');
  return true;
}

/** True when it was saved. */
export const save = async (): Promise<boolean> => !isAsking && inTurn(saveOnce);
