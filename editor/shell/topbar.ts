// The ribbon's buttons.
import { byId } from '../base/elements';
import { openDialog, openSettings } from './dialogs';
import { closeSaveMenu, initMenus, wireMenu } from './menus';
import { state } from './state';

/** The commands of buttons that carry `data-act`. */
const actions: Record<string, () => void> = {
  settings: openSettings,
  // not built yet: new, open, recent, save, saveAs, intro, logo
};

export function wireTopbar(): void {
  for (const button of document.querySelectorAll<HTMLElement>('[data-act]'))
    button.addEventListener('click', () => {
      closeSaveMenu();
      actions[button.dataset.act!]?.();
    });
  initMenus();
  wireMenu('btnSaveMenu', 'saveMenu');
  byId('btnAbout').addEventListener('click', () => {
    byId('aboutVersion').textContent = `v${state.version}`;
    openDialog('aboutModal');
  });
}
