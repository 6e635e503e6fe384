// Dialogs of the window: each is open while its backdrop carries the class "open".
import { byId } from '../base/elements';
import { I18N, ZX_LOCALES } from '../i18n/i18n';
import { S } from '../model/s';

export const openDialog = (id: string): void => byId(id).classList.add('open');

export const closeDialog = (id: string): void => byId(id).classList.remove('open');

/** The first open dialog in the page's order. */
export const openModal = (): HTMLElement | null => document.querySelector<HTMLElement>('.modal.open');

/** The project's name; one that nobody has named is called so in the current language. */
export function projectTitle(): string {
  const { name } = S.project;
  const isUnnamed = I18N.SUPPORTED.some((lang) => ZX_LOCALES[lang]['topbar.untitledProject'] === name);
  return isUnnamed ? I18N.t('topbar.untitledProject') : name;
}

export function openSettings(): void {
  const { ratio, fps } = S.project;
  byId<HTMLInputElement>('setName').value = projectTitle();
  byId<HTMLSelectElement>('setRatio').value = ratio;
  byId<HTMLSelectElement>('setFps').value = String(fps);
  byId<HTMLSelectElement>('setRes').value = String(S.projectRes());
  openDialog('settingsModal');
}

function applySettings(): void {
  const { project } = S;
  S.beginChange();
  project.name = byId<HTMLInputElement>('setName').value.trim() || I18N.t('topbar.untitledProject');
  project.ratio = byId<HTMLSelectElement>('setRatio').value;
  project.fps = Number(byId<HTMLSelectElement>('setFps').value);
  project.res = Number(byId<HTMLSelectElement>('setRes').value);
  S.saveDefaults(project.ratio, project.fps, project.res);
  S.commitAfter();
  closeDialog('settingsModal');
  S.emit('project');
}

export function wireModals(): void {
  for (const button of document.querySelectorAll<HTMLElement>('[data-close]'))
    button.addEventListener('click', () => closeDialog(button.dataset.close!));
  byId('setApply').addEventListener('click', applySettings);
}
