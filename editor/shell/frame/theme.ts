// The dark and the light look of the window, and the button that switches between them.
import { redraw } from '../../base/redraw';
import { settings } from '../../base/settings/settings';
import { explain } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';

type Mode = 'dark' | 'light';

const KEY = 'zx-theme';

const themeSwitch = (): HTMLElement | null => document.querySelector('#themeSwitch');

const get = (): Mode => (settings.getItem(KEY) === 'light' ? 'light' : 'dark');

function set(mode: Mode): void {
  if (mode === 'light') document.documentElement.dataset.theme = 'light';
  else delete document.documentElement.dataset.theme;
  settings.setItem(KEY, mode);
  _syncBtn();
  // Waveforms and thumbnails on the timeline are drawn in the theme's colours, and the keyframe editor may lie in a
  // window of its own.
  redraw('timeline', 'keyframes');
}

const toggle = (): void => set(get() === 'light' ? 'dark' : 'light');

function _syncBtn(): void {
  const button = themeSwitch();
  if (!button) return;
  const light = get() === 'light';
  button.textContent = light ? '☀️' : '🌙';
  explain(button, I18N.t(light ? 'topbar.themeToDark' : 'topbar.themeToLight'));
}

function init(): void {
  set(get());
  themeSwitch()?.addEventListener('click', toggle);
  I18N.onChange(_syncBtn);
}

export const Theme = { init };
