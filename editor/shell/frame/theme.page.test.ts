import { beforeEach, expect, test } from 'vitest';
import { onRedraw } from '../../base/redraw';
import { settings } from '../../base/settings/settings';
import { setLang } from '../../i18n/i18n';
import themeInit from '../../public/theme-init.js?raw';
import { Theme } from './theme';

const root = document.documentElement;

/** Runs the early step as the page's head does. */
function paintFirst(zxBoot: unknown): (string | undefined)[] {
  Object.assign(globalThis, { zxBoot });
  const script = document.createElement('script');
  script.textContent = themeInit;
  document.head.append(script);
  return [root.dataset.theme, root.dataset.ribbon];
}

beforeEach(() => {
  delete root.dataset.theme;
  delete root.dataset.ribbon;
});

test.each([
  ['no settings at all', undefined, undefined, undefined],
  ['a first start', { settings: {} }, undefined, undefined],
  ['the light theme', { settings: { 'zx-theme': 'light', 'zx-ribbon': 'ribbon' } }, 'light', undefined],
  ['the compact menu', { settings: { 'zx-theme': 'Light', 'zx-ribbon': 'menu' } }, undefined, 'menu'],
])('the first frame has the stored look: %s', (_, boot, theme, ribbon) => {
  expect(paintFirst(boot)).toEqual([theme, ribbon]);
});

test('the button switches the theme, remembers it and redraws the timeline and the keyframe editor', async () => {
  document.body.innerHTML = '<button id="themeSwitch" data-i18n-title="topbar.themeTitle"></button>';
  const button = document.body.firstElementChild as HTMLButtonElement;
  const look = () => [settings.getItem('zx-theme'), root.dataset.theme, button.textContent, button.title];
  const drawn: Record<string, string | undefined> = {};
  for (const view of ['timeline', 'keyframes'] as const)
    onRedraw(view, () => (drawn[view] = root.dataset.theme));
  settings.setItem('zx-theme', ' light');

  Theme.init();
  const dark = ['dark', undefined, '🌙', 'Switch to light theme'];
  expect(look()).toEqual(dark);

  button.click();
  expect(look()).toEqual(['light', 'light', '☀️', 'Switch to dark theme']);
  await Promise.resolve();
  expect(drawn).toEqual({ timeline: 'light', keyframes: 'light' });
  setLang('es');
  expect(look()).toEqual(['light', 'light', '☀️', 'Cambiar al tema oscuro']);

  setLang('en');
  button.click();
  expect(look()).toEqual(dark);
});
