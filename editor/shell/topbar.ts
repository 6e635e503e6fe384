// The ribbon's buttons.
import { openDialog } from '../base/dialogs';
import { byId } from '../base/elements';
import { closeMenus, wireMenu } from '../base/menus';
import { openSettings } from './project-settings';
import { state } from './state';

/** The commands of buttons that carry `data-act`. */
const actions: Record<string, () => void> = {
  settings: openSettings,
  // not built yet: new, open, recent, save, saveAs, intro, logo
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
