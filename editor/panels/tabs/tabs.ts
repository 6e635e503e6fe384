// All tabs of the properties panel, in their order; a new one is a file of its own and a line here.
import type { TextKey } from '../../i18n/i18n';
import { animationTab } from './animation';
import { backgroundTab } from './background/background';
import { censorTab } from './censor';
import { pictureTab } from './picture/picture';
import { pluginWidgetTab } from './plugin-widget';
import { shapeTab } from './shape/shape';
import { soundTab } from './sound/sound';
import { speedTab } from './speed';
import type { PanelTab, Shown } from './tab';
import { textEffectsTab } from './text/effects';
import { textTab } from './text/text';
import { transitionTab } from './transition';

const TABS: PanelTab[] = [
  backgroundTab,
  pluginWidgetTab,
  censorTab,
  shapeTab,
  textTab,
  pictureTab,
  textEffectsTab,
  soundTab,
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
