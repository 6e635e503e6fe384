// All tabs of the properties panel, in their order; a new one is a file of its own and a line here.
import type { TextKey } from '../../i18n/i18n';
import { animationTab } from './animation';
import { pictureTab } from './picture/picture';
import { speedTab } from './speed';
import type { PanelTab, Shown } from './tab';
import { transitionTab } from './transition';

export const TABS: PanelTab[] = [
  // not built yet: "bg", "pwidget", "censor", "shape", "text"
  pictureTab,
  // not built yet: the effects of texts, "audio"
  speedTab,
  animationTab,
  transitionTab,
];

export interface OpenTab extends PanelTab {
  title: TextKey;
}

export const tabsOf = (shown: Shown): OpenTab[] =>
  TABS.flatMap((tab) => {
    const title = tab.caption(shown);
    return title ? { ...tab, title } : [];
  });
