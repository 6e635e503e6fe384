import { expect, test } from 'vitest';
import { I18N } from './i18n';
import { ZX_LOCALES } from './locales';

const id: string = 'warm';
// The program goes on with the key.
I18N.missing = (key) => key;

test('fills placeholders in one pass and leaves the others as written', () => {
  ZX_LOCALES.en['tl.glueAsk'] = '{n} of {max}, {n}: {name} {v:int} {toString}';
  expect(I18N.t('tl.glueAsk', { name: '{n} $& $1', n: 2.5 })).toBe(
    '2.5 of {max}, 2.5: {n} $& $1 {v:int} {toString}',
  );
  expect(I18N.t('tl.glueAsk')).toBe(ZX_LOCALES.en['tl.glueAsk']);
});

test('falls back to Polish, then to English, then to the key; an empty text is a text', () => {
  const outside: string = '{n}';
  ZX_LOCALES.es = { 'tabs.bg': '' };
  delete ZX_LOCALES.pl['tabs.text'];
  I18N.lang = 'es';
  expect(I18N.t('tabs.bg')).toBe('');
  expect(I18N.t('tabs.media')).toBe(ZX_LOCALES.pl['tabs.media']);
  expect(I18N.t('tabs.text')).toBe('Text');
  expect(I18N.t(`effectFilter.${outside}`, { n: 1 })).toBe('effectFilter.{n}');
  // @ts-expect-error
  expect(I18N.t('constructor')).toBe('constructor');
});

test('takes ids known only at run time, but no mistyped key', () => {
  const mode = 'max' as 'max' | 'high';
  expect(I18N.t(`modalExport.qDesc_${mode}`)).toContain('VMAF 98');
  expect(I18N.t(`effectFilter.${id}`)).toBe('Warm');
  // @ts-expect-error
  I18N.t('tl.splitt');
  // @ts-expect-error
  I18N.t(`effectFilters.${id}`);
  // @ts-expect-error
  I18N.t(`modalExport.qDesk_${mode}`);
  // @ts-expect-error
  I18N.t(id);
});

test('counted words take the form that the number asks for', () => {
  const forms = [1, 2, 4, 5, 12, 21, 22, 105].map((n) => I18N.countForm(n));
  expect(forms.join(' ')).toBe('One Few Few Many Many Many Few Many');
});
