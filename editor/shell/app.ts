// The shell of the editor window: it knows every other module, so none of them may import it.
import { openModal, wireModals } from '../base/dialogs';
import { closeMenus, wireMenu } from '../base/menus';
import { initPaste } from './picture-paste';
import { openSettings } from './project-settings';
import { init } from './start';
import { initResizers } from './resizers';
import { state } from './state';
import { wireShortcuts } from './wire-shortcuts';

export const App = Object.assign(state, {
  init,
  openModal,
  openSettings,
  wireModals,
  wireMenu,
  closeSaveMenu: closeMenus,
  wireShortcuts,
  initResizers,
  initPaste,
});
