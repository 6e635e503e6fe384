// What buttons with `data-act` do: the keyboard command of that id, or one of these.
import { closeMenus } from '../../base/window/menus';
import { Keys } from '../../base/keys/keys';
import { Intro } from '../../timeline/placing/intro';
import { Logo } from '../../timeline/placing/logo';
import { ofFilm } from '../project/held-files';
import { showWelcome } from '../windows/welcome';

/** For these no key can be chosen. */
export const _others: Record<string, () => void> = {
  recent: ofFilm(showWelcome),
  intro: ofFilm(Intro.pick),
  logo: ofFilm(Logo.pick),
};

export function wireActions(): void {
  for (const button of document.querySelectorAll<HTMLElement>('[data-act]')) {
    const act = button.dataset.act!;
    button.addEventListener('click', () => {
      closeMenus();
      const run = Keys.commandById(act)?.run ?? _others[act];
      run();
    });
  }
}
