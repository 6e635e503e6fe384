// The shell of the editor window: it knows every other module, so none of them may import it.
import { openModal, wireModals } from '../base/dialogs';
import { closeMenus, wireMenu } from '../base/menus';
import { openSettings } from './project-settings';
import { init } from './start';
import { state } from './state';

export const App = Object.assign(state, {
  init,
  openModal,
  openSettings,
  wireModals,
  wireMenu,
  closeSaveMenu: closeMenus,
});
