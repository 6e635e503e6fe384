// Builds the properties panel for the clip that was selected first.
import { redraw } from '../base/redraw';
import { byId, el, textEl } from '../base/window/elements';
import { finishHand, mustPanelWait } from '../base/window/hand';
import { panelTab } from '../base/window/open-tab';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { mediaOf } from '../playback/frames';
import { _convertSection, convertTab } from './convert';
import { _headline } from './headline';
import { _hideTip } from './kit/hint';
import { _applyCollapsed } from './kit/section';
import { _clipKind, showClips } from './kit/subject';
import { _przywrocMiejsce, _zapamietajMiejsce } from './place';
import { state } from './state';
import type { Shown } from './tabs/tab';
import { tabsOf, type OpenTab } from './tabs/tabs';

/** Nothing tells when the user has closed a list, or chosen from it what was chosen before. */
const OPEN_LIST_MS = 200;

function showTabs(tabs: OpenTab[]): void {
  byId('propTabs').replaceChildren(
    ...tabs.map(({ id, title }) => {
      const isActive = id === state.activeTab;
      const button = textEl('button', isActive ? 'prop-tab active' : 'prop-tab', I18N.t(title));
      button.role = 'tab';
      button.ariaSelected = String(isActive);
      button.addEventListener('click', () => {
        state.activeTab = id;
        redraw('panel');
      });
      return button;
    }),
  );
}

/** Whoever corrects one property clip after clip finds it in its place; another kind of clip opens on its first tab. */
function chooseTab(tabs: OpenTab[], isSameKind: boolean, isForced: boolean): OpenTab {
  const open = isSameKind || isForced ? tabs.find(({ id }) => id === state.activeTab) : undefined;
  const tab = open ?? tabs[0];
  state.activeTab = tab.id;
  return tab;
}

function build(box: HTMLElement, shown: Shown, tab: OpenTab): void {
  _headline(box, shown);
  if (shown.track.locked) box.append(textEl('p', 'hint prop-locked', I18N.t('tl.trackLocked')));
  tab.build(box, shown);
  if (tab.id === convertTab(shown))
    _convertSection(box, tab.id === 'video' ? 'prop.btn.convertImageToClip' : undefined);
  _applyCollapsed(box);
  if (shown.track.locked)
    for (const row of box.querySelectorAll('.sec > :not(.sec-head)')) row.toggleAttribute('inert', true);
}

function showNothing(box: HTMLElement): void {
  state._ostatniKlip = null;
  byId('propTabs').replaceChildren();
  box.replaceChildren(el('p', 'empty', I18N.t('prop.emptyState')));
}

/** With a tab, that one opens; else the panel first waits until the user lets go of what is in hand. */
export function render(tabId = panelTab.id): void {
  const box = byId('propContent');
  panelTab.id = '';
  if (tabId) {
    finishHand();
    state.activeTab = tabId;
  } else if (mustPanelWait()) return;
  else if (box.querySelector('select:open')) return void setTimeout(() => redraw('panel'), OPEN_LIST_MS);
  _hideTip();
  const entries = S.selectedClips();
  showClips(entries);
  if (entries.length === 0) return showNothing(box);

  const shown: Shown = { ...entries[0], media: mediaOf(entries[0].clip) };
  const { id } = shown.clip;
  const kind = _clipKind(shown.clip);
  const isSameKind = id === state._ostatniKlip || kind === state._ostatniRodzaj;
  const place = isSameKind ? _zapamietajMiejsce(box, state._builtTab) : null;
  const tabs = tabsOf(shown);
  const tab = chooseTab(tabs, isSameKind, tabId !== '');
  Object.assign(state, { _ostatniKlip: id, _ostatniRodzaj: kind, _builtTab: tab.id });
  showTabs(tabs);
  box.replaceChildren();
  build(box, shown, tab);
  if (place?.tab === tab.id) _przywrocMiejsce(box, place);
  else box.scrollTop = 0;
}
