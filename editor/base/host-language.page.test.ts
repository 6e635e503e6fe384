import { expect, test, vi } from 'vitest';
import { I18N, setLang } from '../i18n/i18n';
import { zx } from './bridge';
import { shareLanguage } from './host-language';

test('the host is told the language at the start, and after each switch', () => {
  const told = vi.spyOn(zx, 'setLang').mockImplementation(() => {});
  I18N.lang = 'en';
  shareLanguage();
  setLang('es');
  expect(told.mock.calls).toEqual([['en'], ['es']]);
});
