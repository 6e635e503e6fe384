// The dialog with the project's name, ratio, frame rate and export height.
import { closeDialog, openDialog } from '../../base/window/dialogs/dialogs';
import { byId, field } from '../../base/window/elements';
import { I18N, ZX_LOCALES } from '../../i18n/i18n';
import { projectName } from '../../model/project-paths';
import { S } from '../../model/s';
import { Widgets } from '../../widgets/widgets';

/** The project's name; one that nobody has named is called like its file, or untitled in the current language. */
export function projectTitle(name = S.project.name, path = S.projectPath): string {
  const isUnnamed =
    !name || I18N.SUPPORTED.some((lang) => ZX_LOCALES[lang]['topbar.untitledProject'] === name);
  if (!isUnnamed) return name;
  // An undo may lead back before the first save.
  return path ? projectName(path) : I18N.t('topbar.untitledProject');
}

export function showTitle(): void {
  byId('projectTitle').textContent = projectTitle();
}

export function openSettings(): void {
  field('setName').value = projectTitle();
  field('setRatio').value = S.project.ratio;
  field('setFps').value = String(S.project.fps);
  field('setRes').value = String(S.projectRes());
  openDialog('settingsModal');
}

function apply(): void {
  const { project } = S;
  S.edit(() => {
    project.name = field('setName').value.trim() || I18N.t('topbar.untitledProject');
    // Empty when a project from elsewhere has a value that the list doesn't offer: it stays.
    Widgets.turnFrame(field('setRatio').value || project.ratio);
    project.fps = Number(field('setFps').value) || project.fps;
    project.res = Number(field('setRes').value);
    S.saveDefaults(project.ratio, project.fps, project.res);
  });
  closeDialog('settingsModal');
  S.emit('project');
}

export function wireProjectSettings(): void {
  byId('setApply').addEventListener('click', apply);
}
