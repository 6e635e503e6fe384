// What buttons with `data-act` do: the keyboard command of that id, or one of these.
import { closeMenus } from '../../base/window/menus';
import { Keys } from '../../base/keys/keys';
import { Exporter } from '../../export/exporter';
import { Intro } from '../../timeline/placing/intro';
import { Logo } from '../../timeline/placing/logo';
import { widgetIsOpen } from '../project/held-files';
import { openSettings } from '../project/project-settings';
import { newProjectFlow, onlyOnce, openProject } from '../project/replace-project';
import { saveProject } from '../project/save';
import { showWelcome } from '../windows/welcome';

/** These mean the film, which is set aside while a widget is made. A key for one of them clicks its button. */
const ofFilm: Record<string, () => unknown> = {
  newProject: () => onlyOnce(newProjectFlow),
  open: () => onlyOnce(() => openProject('app.projectLoadError')),
  recent: showWelcome,
  saveAs: () => saveProject(true),
  settings: openSettings,
  export: Exporter.openModal,
  intro: Intro.pick,
  logo: Logo.pick,
};

export function wireActions(): void {
  for (const button of document.querySelectorAll<HTMLElement>('[data-act]')) {
    const act = button.dataset.act!;
    button.addEventListener('click', () => {
      closeMenus();
      if (!Object.hasOwn(ofFilm, act)) Keys.commandById(act)?.run();
      else if (!widgetIsOpen()) ofFilm[act]();
    });
  }
}
