// The shell of the editor window: the only module that knows every other one.
import { openModal, openSettings, wireModals } from './dialogs';
import { closeSaveMenu, wireMenu } from './menus';
import { init } from './start';
import { state } from './state';

export const App = Object.assign(state, {
  init,
  openModal,
  openSettings,
  wireModals,
  wireMenu,
  closeSaveMenu,
});
