import { expect, test } from 'vitest';
import { I18N } from '../i18n/i18n';
import { fmtVal, num, parse } from './figures';

test('numbers are written in the language of the interface', () => {
  expect([num(-0.04, 1), num(2.5), num(2)]).toEqual(['0', '2.5', '2']);
  I18N.lang = 'pl';
  expect([fmtVal('x', 12.5), fmtVal('opacity', 0.8), fmtVal('future', 1.005)]).toEqual([
    '12,5 px',
    '80%',
    '1',
  ]);
});

test.each([
  ['  -1,5 px', -1.5],
  [',5', 0.5],
  ['50 %', 50],
  ['px', Number.NaN],
])('"%s" reads as %d', (text, value) => expect(parse(text)).toBe(value));
