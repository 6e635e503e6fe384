// The ribbon's buttons.
import { openDialog } from '../../base/window/dialogs';
import { byId } from '../../base/window/elements';
import { closeMenus, wireMenu } from '../../base/window/menus';
import { PROGRAM_LINKS, setLink, sitePage } from '../../base/program-links';
import { U } from '../../base/u';
import { Exporter } from '../../export/exporter';
import { openExportFolder, showProjectFile } from '../project/open-folders';
import { openSettings } from '../project/project-settings';
import { newProjectFlow, onlyOnce, openProject } from '../project/replace-project';
import { saveProject } from '../project/save';
import { state } from '../state';
import { showWelcome } from '../windows/welcome';

/** The commands of buttons that carry `data-act`. */
const actions: Record<string, () => unknown> = {
  new: () => onlyOnce(newProjectFlow),
  open: () => onlyOnce(() => openProject('app.projectLoadError')),
  recent: showWelcome,
  save: () => saveProject(),
  saveAs: () => saveProject(true),
  settings: openSettings,
  // not built yet: intro, logo; while a plugin widget is edited, only Save runs
};

const showError = ({ message }: Error): void => U.toast(message, true);

export function wireTopbar(): void {
  for (const button of document.querySelectorAll<HTMLElement>('[data-act]'))
    button.addEventListener('click', () => {
      closeMenus();
      actions[button.dataset.act!]?.();
    });
  wireMenu('btnSaveMenu', 'saveMenu');
  byId('rbProjDir').addEventListener('click', () => void showProjectFile().catch(showError));
  byId('rbExpDir').addEventListener('click', () => void openExportFolder().catch(showError));
  byId('btnExport').addEventListener('click', Exporter.openModal);
  setLink('aboutMail', PROGRAM_LINKS.support);
  setLink('aboutSite', sitePage('/'));
  setLink('aboutVideos', PROGRAM_LINKS.videos);
  setLink('aboutTip', PROGRAM_LINKS.donation);
  byId('btnAbout').addEventListener('click', () => {
    byId('aboutVersion').textContent = `v${state.version}`;
    openDialog('aboutModal');
  });
}
