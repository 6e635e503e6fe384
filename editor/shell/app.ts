// The shell of the editor window: it knows every other module, so none of them may import it.
import { openModal, wireModals } from '../base/dialogs';
import { closeMenus, wireMenu } from '../base/menus';
import { autosaveSoon, autosaveTick, checkRecovery, initAutosave } from './autosave';
import { initCloseGuard } from './close-guard';
import { gatherMedia } from './gather-media';
import { loadProjectJson } from './open';
import { initPaste } from './picture-paste';
import { openSettings } from './project-settings';
import { _captureThumb, _saveRecents, pushRecent, recents } from './recent-projects';
import { relDate } from './relative-date';
import { confirmReplaceProject, newProjectFlow } from './replace-project';
import { initResizers } from './resizers';
import { _afterSaved, _poZapisie, saveCurrent, saveProject } from './save';
import { init } from './start';
import { state } from './state';
import { wireTopbar } from './topbar';
import { renderUpdateBar, setUpdateCheckMsg, wireUpdates } from './update-bar';
import { _isNewer, _renderVersion, initVersion } from './version';
import { _updateRecent, openRecent, renderWelcomeList, showWelcome } from './welcome';
import { wireShortcuts } from './wire-shortcuts';

export const App = Object.assign(state, {
  init,
  openModal,
  openSettings,
  wireTopbar,
  wireModals,
  wireMenu,
  closeSaveMenu: closeMenus,
  wireShortcuts,
  initResizers,
  initPaste,

  initVersion,
  _renderVersion,
  _isNewer,
  wireUpdates,
  setUpdateCheckMsg,
  renderUpdateBar,

  loadProjectJson,
  openRecent,
  saveProject,
  saveCurrent,
  _poZapisie,
  gatherMedia,
  _afterSaved,
  confirmReplaceProject,
  newProjectFlow,

  recents,
  _saveRecents,
  pushRecent,
  _captureThumb,
  _relDate: relDate,
  _updateRecent,
  showWelcome,
  renderWelcomeList,

  initCloseGuard,
  initAutosave,
  autosaveTick,
  autosaveSoon,
  checkRecovery,
});
