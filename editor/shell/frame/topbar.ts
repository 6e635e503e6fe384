// The ribbon's buttons.
import { openDialog } from '../../base/window/dialogs/dialogs';
import { byId } from '../../base/window/elements';
import { wireMenu } from '../../base/window/menus';
import { PROGRAM_LINKS, setLink, showWith, sitePage } from '../../base/program-links';
import { U } from '../../base/u';
import { openExportFolder, showProjectFile } from '../project/open-folders';
import { state } from '../state';
import { wireActions } from './actions';

const showError = ({ message }: Error): void => U.toast(message, true);

export function wireTopbar(): void {
  wireActions();
  wireMenu('btnSaveMenu', 'saveMenu');
  byId('rbProjDir').addEventListener('click', () => void showProjectFile().catch(showError));
  byId('rbExpDir').addEventListener('click', () => void openExportFolder().catch(showError));
  setLink('aboutMail', PROGRAM_LINKS.support);
  showWith(PROGRAM_LINKS.support, 'aboutWrite');
  setLink('aboutSite', sitePage('/'));
  setLink('aboutVideos', PROGRAM_LINKS.videos);
  setLink('aboutTip', PROGRAM_LINKS.donation);
  byId('btnAbout').addEventListener('click', () => {
    byId('aboutVersion').textContent = `v${state.version}`;
    openDialog('aboutModal');
  });
}
