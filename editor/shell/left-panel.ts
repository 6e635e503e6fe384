// The tabs of the left panel and the sections of its media pane.
import { byId } from '../base/elements';
import { settings } from '../base/settings';
import { storedJson } from '../base/stored-json';
import { EffectsPane } from '../library/effects-pane';
import { TransitionsPane } from '../library/transitions-pane';

const SECTIONS_KEY = 'zx-lib-collapsed';

/** What the panes of these tabs list; what was used last stands first. */
const LISTS = new Map([
  ['effects', EffectsPane.renderPresetList],
  ['transitions', TransitionsPane.renderPresetList],
  // not built yet: text, stickers, sfx, widgets
]);

export function renderLists(): void {
  for (const render of LISTS.values()) render();
}

export function wireLeftTabs(): void {
  const panel = byId('leftPanel');
  for (const tab of panel.querySelectorAll<HTMLElement>('.tab'))
    tab.addEventListener('click', () => {
      for (const active of panel.querySelectorAll('.tab.active, .pane.active'))
        active.classList.remove('active');
      tab.classList.add('active');
      byId(`pane-${tab.dataset.tab}`).classList.add('active');
      LISTS.get(tab.dataset.tab!)?.();
    });
}

/** Sections open and close by their heads and stay so at the next start. */
export function initLibSections(): void {
  const closed = new Map(Object.entries(storedJson(SECTIONS_KEY) ?? {}));
  for (const section of byId('pane-media').querySelectorAll<HTMLElement>('.sec')) {
    const id = section.dataset.sec!;
    section.classList.toggle('closed', closed.get(id) === true);
    section.querySelector('.sec-head')!.addEventListener('click', () => {
      closed.set(id, section.classList.toggle('closed'));
      settings.setItem(SECTIONS_KEY, JSON.stringify(Object.fromEntries(closed)));
    });
  }
}
