import { expect, test, vi } from 'vitest';
import { I18N } from '../i18n/i18n';
import { zx } from './bridge';
import { shareLanguage } from './host-language';

test('the host is told the language at the start, and after each switch', () => {
  const setLang = vi.spyOn(zx, 'setLang').mockImplementation(() => {});
  I18N.lang = 'en';
  shareLanguage();
  I18N.setLang('es');
  expect(setLang.mock.calls).toEqual([['en'], ['es']]);
});
