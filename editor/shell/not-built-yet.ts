// Greys out the controls whose commands aren't there yet; who builds one takes it off this list.
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';

// not built yet
const CONTROLS: string[] = [];

/** What the keys of these commands do. */
export const notBuiltYet = (): void => U.toast(I18N.t('app.notBuiltYet'));

/** Their tooltips say why. */
export function greyOutUnbuilt(): void {
  for (const control of CONTROLS.flatMap((name) => [...document.querySelectorAll<HTMLButtonElement>(name)])) {
    control.disabled = true;
    control.dataset.i18nNote = 'app.notBuiltYet';
  }
  I18N.apply();
}
