// The window with all settings of the widget that is being made; every change applies at once.
import { openDialog } from '../../../base/window/dialogs/dialogs';
import { byId, refill, textEl } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import { Plugins } from '../../plugins';
import { changed, state } from '../state';
import { _tabPowiazania } from './bindings';
import type { Tab } from './controls';
import { _tabOgolne } from './general';
import { _tabWarstwy } from './layers-tab';
import { _tabLogika } from './logic-tab';
import { _tabParametry } from './parameters';
import { _tabDzwieki } from './sounds-tab';
import { _tabStany } from './states';

const _ZAKLADKI = {
  general: _tabOgolne,
  params: _tabParametry,
  bindings: _tabPowiazania,
  states: _tabStany,
  layers: _tabWarstwy,
  sounds: _tabDzwieki,
  logic: _tabLogika,
} satisfies Record<string, Tab>;

type TabName = keyof typeof _ZAKLADKI;

/** Stays the same when the window is opened again. */
let _zakladka: TabName = 'general';

const LOOK_MS = 50;

let isPressed = false;

/** A press or an open list must find its control, and Tab the next one. */
function renderWhenFree(): void {
  if (isPressed || byId('pweBody').querySelector('select:open')) setTimeout(renderWhenFree, LOOK_MS);
  else _renderUstawienia();
}

function _odswiez(): void {
  changed();
  setTimeout(renderWhenFree);
}

function _renderUstawienia(): void {
  const body = byId('pweBody');
  byId('pweTabs').replaceChildren(
    ...(Object.keys(_ZAKLADKI) as TabName[]).map((name) => {
      const isOpen = name === _zakladka;
      const tab = textEl('button', isOpen ? 'modal-tab active' : 'modal-tab', I18N.t(`pwe.tab.${name}`));
      tab.role = 'tab';
      tab.ariaSelected = String(isOpen);
      tab.addEventListener('click', () => {
        _zakladka = name;
        _renderUstawienia();
        body.scrollTop = 0;
      });
      return tab;
    }),
  );
  refill(body, _ZAKLADKI[_zakladka](state._ed!.def, _odswiez));
}

export function openSettings(): void {
  if (!state.active || state.testMode) return;
  _renderUstawienia();
  openDialog('pweModal');
}

export function wireSettings(): void {
  byId('pweBody').addEventListener('pointerdown', () => (isPressed = true));
  for (const end of ['pointerup', 'pointercancel']) window.addEventListener(end, () => (isPressed = false));
  const refresh = (): void => {
    if (byId('pweModal').classList.contains('open')) _renderUstawienia();
  };
  I18N.onChange(refresh);
  // The script was saved, and may answer something else.
  Plugins.onReload.push(() => {
    if (_zakladka === 'logic') refresh();
  });
}
