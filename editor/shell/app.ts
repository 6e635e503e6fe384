// The shell of the editor window: it knows every other module, so none of them may import it.
import { openModal, wireModals } from '../base/window/dialogs/dialogs';
import { closeMenus, wireMenu } from '../base/window/menus';
import { autosaveSoon, autosaveTick, checkRecovery, initAutosave } from './project/autosave';
import { initCloseGuard } from './project/close-guard';
import { gatherMedia } from './project/gather-media';
import { loadProjectJson } from './project/open';
import { initPaste } from './picture-paste';
import { openSettings } from './project/project-settings';
import { _captureThumb, _saveRecents, pushRecent, recents } from './project/recent-projects';
import { relDate } from './project/relative-date';
import { confirmReplaceProject, newProjectFlow } from './project/replace-project';
import { initResizers } from './frame/resizers';
import { _afterSaved, _poZapisie, saveCurrent, saveProject } from './project/save';
import { init } from './start';
import { state } from './state';
import { wireTopbar } from './frame/topbar';
import { renderUpdateBar, setUpdateCheckMsg, wireUpdates } from './frame/update-bar';
import { _isNewer, _renderVersion, initVersion } from './frame/version';
import { _updateRecent, openRecent, renderWelcomeList, showWelcome } from './windows/welcome';
import { wireShortcuts } from './keys/wire-shortcuts';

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
