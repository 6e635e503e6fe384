// The tabs of the left panel and the sections of its media pane.
import { runAll } from '../../../desktop/page/run-all';
import { byId } from '../../base/window/elements';
import { BgPane } from '../../library/backgrounds/bg-pane';
import { EffectsPane } from '../../library/looks/effects-pane';
import { makeFoldable } from '../../library/sections';
import { SfxPane } from '../../library/sounds/sfx-pane';
import { Stickers } from '../../library/stickers/stickers';
import { TextsPane } from '../../library/texts/texts-pane';
import { TransitionsPane } from '../../library/looks/transitions-pane';
import { Widgets } from '../../widgets/widgets';

/** What the panes of these tabs list; what was used last stands first. */
const LISTS = new Map([
  ['effects', EffectsPane.renderPresetList],
  ['transitions', TransitionsPane.renderPresetList],
  ['sfx', SfxPane.renderList],
  ['bg', BgPane.renderPresets],
  ['text', TextsPane.renderPresetList],
  ['stickers', Stickers.render],
  ['widgets', Widgets.renderList],
]);

export const renderLists = (): void => runAll('left panel', [...LISTS.values()]);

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

export function initLibSections(): void {
  for (const section of byId('pane-media').querySelectorAll<HTMLElement>('.sec')) makeFoldable(section);
}
