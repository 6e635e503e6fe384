import { beforeEach, expect, test } from 'vitest';
import { settings } from '../../desktop/page/store';
import { I18N } from './i18n';

const find = <E extends HTMLElement>(id: string) => document.getElementById(id) as E;

beforeEach(() => {
  document.body.innerHTML = `
    <select id="langSwitch"><option value="pl"><option value="en"><option value="es"></select>
    <p id="plain" data-i18n="panelMedia.emptyHtml" data-i18n-title="tabs.text"></p>
    <p id="markup" data-i18n="tabs.text" data-i18n-html="panelMedia.emptyHtml"></p>
    <input id="field" data-i18n-placeholder="tabs.text" data-i18n-value="tabs.bg">`;
});

test('starts in the stored language, or in Polish when it makes no sense', () => {
  for (const [stored, lang] of [
    ['de', 'pl'],
    ['"en"', 'pl'],
    ['es', 'es'],
  ] as const) {
    settings.setItem('zx-lang', stored);
    I18N.init();
    expect([I18N.lang, document.documentElement.lang, find<HTMLSelectElement>('langSwitch').value]).toEqual(
      Array(3).fill(lang),
    );
    expect(settings.getItem('zx-lang')).toBe(stored);
  }
});

test('the switcher changes every marked element, tells the listeners, and is remembered', () => {
  I18N.lang = 'pl';
  const heard: string[] = [];
  I18N.onChange(() => {
    throw new Error('a broken panel');
  });
  I18N.onChange((lang) => heard.push(lang, find('plain').title));
  window.addEventListener('zx-lang-changed', (event) =>
    heard.push((event as CustomEvent<{ lang: string }>).detail.lang),
  );

  const langSwitch = find<HTMLSelectElement>('langSwitch');
  for (const _ of ['once', 'again']) {
    langSwitch.value = 'en';
    langSwitch.dispatchEvent(new Event('change', { bubbles: true }));
  }

  expect(heard).toEqual(['en', 'Text', 'en']);
  expect(settings.getItem('zx-lang')).toBe('en');
  expect(find('plain').textContent).toContain('here<br>or');
  expect(find('markup').querySelectorAll('br')).toHaveLength(3);
  const field = find<HTMLInputElement>('field');
  expect([field.placeholder, field.value]).toEqual(['Text', 'Background']);
});
