import { beforeEach, expect, test } from 'vitest';
import { wireModals } from '../../base/window/dialogs/dialogs';
import { settings } from '../../base/settings/settings';
import { I18N, setLang, ZX_LOCALES } from '../../i18n/i18n';
import '../../styles/editor.css';
import about from './about-dialog.html?raw';
import { App } from '../app';
import ribbon from '../frame/ribbon.html?raw';
import topbar from '../frame/topbar.html?raw';
import dialog from './whatsnew-dialog.html?raw';
import { isOpen, itemKey, render, syncBadge, WhatsNew } from './whatsnew';

const find = (id: string): HTMLElement => document.getElementById(id)!;
const all = (selector: string): HTMLElement[] => [...document.querySelectorAll<HTMLElement>(selector)];
const hasDot = (): boolean => find('btnWhatsNew').classList.contains('has-news');
const shownPane = (): (string | undefined)[] =>
  all('.news-pane.active, .modal-tab.active').map(({ dataset }) => dataset.newsPane ?? dataset.newsTab);

beforeEach(() => {
  document.body.innerHTML = topbar + ribbon + about + dialog;
  App.version = '0.29.0';
  settings.removeItem('zx-whatsnew-seen');
  WhatsNew.init();
});

test('every change has its text in every language', () => {
  const keys = WhatsNew.CHANGES.flatMap(({ v, ico }) => ico.map((_, i) => itemKey(v, i)));
  expect(keys).toHaveLength(69);
  for (const lang of I18N.SUPPORTED)
    expect(keys.filter((key) => !Object.hasOwn(ZX_LOCALES[lang], key))).toEqual([]);
});

test('the news mark the running version, and follow the language', () => {
  find('appVersion').click();
  const rows = all('.news-version').map((block) => block.querySelectorAll('li').length);
  expect(rows).toEqual([10, 10, 10, 8, 7, 9, 5, 2, 4, 4]);
  const heading = () => all('.news-version:has(.news-yours) h3').map(({ textContent }) => textContent);
  expect(heading()).toEqual(['0.29Your versionNovember 2026']);
  setLang('pl');
  expect(heading()).toEqual(['0.29Twoja wersjalistopad 2026']);
  App.version = '0.290.0';
  render();
  expect(heading()).toEqual([]);
});

test('the dot goes with the first look, and each opener chooses the tab', () => {
  wireModals();
  expect(hasDot()).toBe(true);
  find('aboutModal').classList.add('open');
  find('btnAboutPlans').click();
  expect([hasDot(), settings.getItem('zx-whatsnew-seen')]).toEqual([false, '0.29.0-1']);
  expect([find('aboutModal').classList.contains('open'), isOpen()]).toEqual([false, true]);
  expect(shownPane()).toEqual(['plans', 'plans']);
  // Without an address nobody is asked to write.
  expect(all('.plan')).toHaveLength(5);
  find('btnWhatsNew').click();
  expect(shownPane()).toEqual(['new', 'new']);

  const page = document.querySelector('#whatsNewModal .modal-body')!;
  page.scrollTop = 200;
  expect(page.scrollTop).toBe(200);
  find('whatsNewModal').querySelector<HTMLElement>('[data-close]')!.click();
  find('appVersion').click();
  expect(page.scrollTop).toBe(0);

  settings.setItem('zx-whatsnew-seen', '0.30.0-1');
  syncBadge();
  expect(hasDot()).toBe(true);
});
