// The ribbon's buttons.
import { openDialog } from '../base/dialogs';
import { byId } from '../base/elements';
import { closeMenus, wireMenu } from '../base/menus';
import { openSettings } from './project-settings';
import { newProjectFlow, onlyOnce, openProject } from './replace-project';
import { saveProject } from './save';
import { state } from './state';
import { showWelcome } from './welcome';

/** The commands of buttons that carry `data-act`. */
const actions: Record<string, () => unknown> = {
  new: () => onlyOnce(newProjectFlow),
  open: () => onlyOnce(() => openProject('app.projectLoadError')),
  recent: showWelcome,
  save: () => saveProject(),
  saveAs: () => saveProject(true),
  settings: openSettings,
  // not built yet: intro, logo
};

export function wireTopbar(): void {
  for (const button of document.querySelectorAll<HTMLElement>('[data-act]'))
    button.addEventListener('click', () => {
      closeMenus();
      actions[button.dataset.act!]?.();
    });
  wireMenu('btnSaveMenu', 'saveMenu');
  byId('btnAbout').addEventListener('click', () => {
    byId('aboutVersion').textContent = `v${state.version}`;
    openDialog('aboutModal');
  });
}
