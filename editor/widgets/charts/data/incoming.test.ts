import { afterEach, expect, test } from 'vitest';
import type { Lang } from '../../../../common/bridge';
import { I18N } from '../../../i18n/i18n';
import type { Ready } from '../types';
import { D } from './d';
import { withPlainFigures } from './incoming';

afterEach(() => void (I18N.lang = 'en'));

const inEach = (text: string): string[] =>
  (['en', 'es', 'pl'] as Lang[]).map((lang) => {
    I18N.lang = lang;
    return withPlainFigures(text);
  });

test.each<[string, string, ...string[]]>([
  // The text, and what it becomes in English, Spanish and Polish; what is missing stays as it was.
  ['goes by the language', 'January\t1,234\nMarch\t13,100', 'January\t1234\nMarch\t13100'],
  ['in Spanish too', 'Enero;1.234 €\nMarzo;13.100 €', '', 'Enero;1234 €\nMarzo;13100 €'],
  ['units', 'Ford: 1,340 km/h\nOpel: 95 km/h', 'Ford: 1340 km/h\nOpel: 95 km/h'],
  ['decimals that tell', 'A\t1,5\nB\t2,345'],
  ['points between commas', 'City,Lat\nMadrid,40.416\nLugo,43.009'],
  ['names', 'Code 1,234\t$1,100\nCode 2,345\t$95', 'Code 1,234\t$1100\nCode 2,345\t$95'],
  ['years above', 'City\t2020\t2021\n"Lugo\t1"\t1,234\t2,345', 'City\t2020\t2021\n"Lugo\t1"\t1234\t2345'],
  ['times', 'Alfa\t1:02.345\nBravo\t1:03.100'],
])('%s', (_, text, ...becomes) => {
  expect(inEach(text)).toEqual([0, 1, 2].map((i) => becomes[i] || text));
});

test('what the table itself tells holds in every language, also once the row that told it is gone', () => {
  const plain = 'A\t1234.5\nB\t2345\n\n// 2,345';
  expect(inEach('A\t1,234.5\nB\t2,345\n\n// 2,345')).toEqual([plain, plain, plain]);
});

test('pasted among other data, nothing but what is new changes', () => {
  expect(withPlainFigures('A\t1,234\nB\t2,345\nC\t3,456', 8, 15)).toBe('B\t2345');
  expect(withPlainFigures('A\t1,5\nB\t2,345', 6, 13)).toBe('B\t2,345');
});

test('a typed table is only unclear where the language would read it otherwise', () => {
  const texts = ['A: 1,234', 'A: 1,234\nB: 643', 'A: 1,5', 'A: 1.234', 'A: 1234'];
  expect(texts.filter((text) => (D.parse(text) as Ready).isUnclear)).toEqual(['A: 1,234']);
});
