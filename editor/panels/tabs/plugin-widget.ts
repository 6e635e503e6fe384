// The tab of widgets that come from plugins: their plugin says what can be set.
import { panelKinds } from '../kinds';
import type { PanelTab } from './tab';

export const pluginWidgetTab: PanelTab = {
  id: 'pwidget',
  caption: ({ clip }) => (clip.type === 'pwidget' ? 'propTab.widget' : null),
  build: (box, { clip }) => panelKinds.pwidget?.build(box, clip),
};
