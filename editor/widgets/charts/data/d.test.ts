import { afterEach, expect, test } from 'vitest';
import { I18N } from '../../../i18n/i18n';
import type { Ready } from '../types';
import { D } from './d';
import { _cat } from './layouts';
import { isNum, num } from './numbers';

afterEach(() => void (I18N.lang = 'en'));

const read = (...lines: string[]): Ready => D.parse(lines.join('\n')) as Ready;
/** Periods, names and values. */
const table = ({ periods, cats, V }: Ready): unknown[] => [periods, cats.map(({ name }) => name), V];

test('reads numbers as people write them', () => {
  const numbers = {
    '1 234,5': 1234.5,
    '1.234,5': 1234.5,
    '1,234.5': 1234.5,
    '12%': 12,
    '$3.4': 3.4,
    '−5': -5,
    '-$5': -5,
    '1,5': 1.5,
    '1,234': 1.234,
    '1.234': 1.234,
    '1.234.567': 1_234_567,
    '1,234,567': 1_234_567,
    '3 500 000': 3_500_000,
    "1'234": 1234,
    '1’234': 1234,
    '2,5 mln': 2.5,
    '12 km/h': 12,
    'EUR 12': 12,
    '38 036 118 [1]': 38_036_118,
    '1e3': 1000,
    '-': NaN,
    'n/a': NaN,
    '': NaN,
  };
  expect(Object.keys(numbers).map(num)).toEqual(Object.values(numbers));
});

test('tells numbers from other cells', () => {
  const yes = ['12%', '$3.4', '€1.234,56', 'zł 12', '12 zł', '12 kg', '-5', '2020'];
  const no = ['12 km/h', '2020-01', 'Q1 2020', '1e3', '12 tys.', 'EUR 3.4', '', 'kg'];
  expect([yes.filter(isNum), no.filter(isNum)]).toEqual([yes, []]);
});

test('reads a table with periods across, and fills its gaps', () => {
  const across = read('Kraj;2020;2021;2022', 'Alfa;1 200,5;n/a;1 400,5', 'Bravo;;3,5;');
  expect(table(across)).toEqual([
    ['2020', '2021', '2022'],
    ['Alfa', 'Bravo'],
    [
      [1200.5, 3.5],
      [1300.5, 3.5],
      [1400.5, 3.5],
    ],
  ]);
  expect(across).toMatchObject({ numericPeriods: true, ints: false, gaps: 3 });
});

test('reads a table with periods down', () => {
  const down = read('Year,Alfa #ff3366,Bravo', 'Q1,10,', 'Q2,,', 'Q3,,', 'Q4,40,');
  expect(table(down)).toEqual([
    ['Q1', 'Q2', 'Q3', 'Q4'],
    ['Alfa', 'Bravo'],
    [
      [10, 0],
      [20, 0],
      [30, 0],
      [40, 0],
    ],
  ]);
  expect(down).toMatchObject({
    cats: [{ color: '#ff3366' }, { color: null }],
    numericPeriods: false,
    ints: true,
  });
});

test('reads a table with a row for each value', () => {
  const rows = ['2020;Alfa;10', '2020;__proto__;20', '2021;Alfa;15', '2021;__proto__;25'];
  const both = [
    ['2020', '2021'],
    ['Alfa', '__proto__'],
    [
      [10, 20],
      [15, 25],
    ],
  ];
  expect(table(read(...rows))).toEqual(both);
  expect(table(read('Year;Brand;Value', ...rows))).toEqual(both);
  expect(table(read('Year;Brand;Value', ...rows.slice(0, 2)))[1]).toEqual(['Brand', 'Value']);
});

test.each([
  ['after colons', ['Poland: 120', 'Spain: 1,5'], '', { Poland: 120, Spain: 1.5 }],
  [
    'under a title',
    ['Country;Population', 'Poland;38', 'Echo;n/a', 'Spain;48'],
    'Population',
    { Poland: 38, Spain: 48 },
  ],
  [
    'after blanks',
    ['United Kingdom 67', 'Warszawa 1 860 000'],
    '',
    { 'United Kingdom': 67, Warszawa: 1_860_000 },
  ],
  ['with a unit', ['Alfa: 340 km/h', 'Bravo: 320 km/h'], '', { Alfa: 340, Bravo: 320 }],
  ['in quotes', ['"Alfa","12"', '"Korea, South","51,780"'], '', { Alfa: 12, 'Korea, South': 51_780 }],
  ['with decimal commas', ['Polska 12,5', 'Niemcy 30,25'], '', { Polska: 12.5, Niemcy: 30.25 }],
  ['with units after blanks', ['Chleb 4,50 zł', 'Masło 12 zł'], '', { Chleb: 4.5, Masło: 12 }],
  ['with some commas', ['Rent $1,250', 'Food $640'], '', { Rent: 1250, Food: 640 }],
  ['after names with numbers', ['Team 1,15', 'Team 2,20'], '', { 'Team 1': 15, 'Team 2': 20 }],
  ['after dates', ['Jan 2020,15', 'Feb 2020,20'], '', { 'Jan 2020': 15, 'Feb 2020': 20 }],
  ['after models', ['Boeing 747,120', 'Airbus 320,95'], '', { 'Boeing 747': 120, 'Airbus 320': 95 }],
  ['under a year', ['\t2020', 'Poland\t38', 'Spain\t48'], '2020', { Poland: 38, Spain: 48 }],
  ['in groups', ['Poland: 37,950,802', 'Malta: 514,564'], '', { Poland: 37_950_802, Malta: 514_564 }],
  [
    'behind places',
    ['Rank;City;People', '1;Delhi;32', '2;Tokyo;37', '3;Lima;11'],
    'People',
    { Delhi: 32, Tokyo: 37, Lima: 11 },
  ],
])('reads a list with its values %s', (_, lines, title, values) => {
  const list = read(...lines);
  expect(table(list)).toEqual([[title], Object.keys(values), [Object.values(values)]]);
  expect(list).toMatchObject({ title, numericPeriods: false });
});

test('keeps the columns of a spreadsheet in their places', () => {
  const years = [
    ['2020', '2021'],
    ['Alfa', 'Bravo'],
    [
      [10, 20],
      [15, 5],
    ],
  ];
  expect(table(read('\t2020\t2021', 'Alfa\t10\t15', 'Bravo\t20\t5'))).toEqual(years);
  expect(table(read('Country;2020;2021;', 'Alfa;10;15;', 'Bravo;20;5;', ';;;'))).toEqual(years);
});

test.each([
  ['quotes around commas', 'Country,2020,2021\n"Korea, South",10,"1,500"\n"The ""Bravo""",20,5'],
  ['line breaks in cells', 'Country\t2020\t2021\n"Korea,\nSouth"\t10\t1500\n"The ""Bravo"""\t20\t5'],
  ['a title above', 'People\t\t\nCountry\t2020\t2021\nKorea, South\t10\t1500\nThe "Bravo"\t20\t5'],
  ['numbered rows', 'No.;Country;2020;2021\n1.;Korea, South;10;1500\n2.;The "Bravo";20;5'],
  ['codes beside names', 'Country;Code;2020;2021\nKorea, South;KOR;10;1500\nThe "Bravo";BRV;20;5'],
  ['notes on periods', 'Country;2020 [YR2020];2021 [3]\nKorea, South;10;1500\nThe "Bravo";20;5'],
  ['its separator in the first line', 'sep=;\r\n;2020;2021\r\nKorea, South;10;1500\r\nThe "Bravo";20;5'],
])('reads a table with %s', (_, text) => {
  expect(table(read(text))).toEqual([
    ['2020', '2021'],
    ['Korea, South', 'The "Bravo"'],
    [
      [10, 20],
      [1500, 5],
    ],
  ]);
});

test('knows from one value how all are written', () => {
  const values = (...lines: string[]): unknown => read('Name\t2020\t2021', ...lines).V;
  expect(values('Poland\t37,950,802\t37,747', 'Malta\t514,564\t0')).toEqual([
    [37_950_802, 514_564],
    [37_747, 0],
  ]);
  expect(values('Poland\t1,234\t1,5', 'Malta\t2\t0')).toEqual([
    [1.234, 2],
    [1.5, 0],
  ]);
});

test.each([
  ['643 1.147 2.000', [643, 1147, 2000]],
  ['1,147 643', [1147, 643]],
  ['481,5 1.147', [481.5, 1147]],
  ['5 1.234', [5, 1.234]],
  ['98.500 100', [98.5, 100]],
  ['643 1,500 0,250', [643, 1.5, 0.25]],
  ['643 1,147 1,5', [643, 1.147, 1.5]],
  ['643 4,325 12345', [643, 4.325, 12_345]],
])('tells thousands from decimals in %s', (numbers, values) => {
  const rows = numbers.split(' ').map((number, i) => `${'ABC'[i]};${number}`);
  expect(read(...rows).V).toEqual([values]);
});

test('headings say nothing about thousands', () => {
  expect(read('Runner;100;200', 'Alfa;9.580;19.190').V).toEqual([[9.58], [19.19]]);
});

test.each(['Jan;Feb', 'styczeń;luty', 'Q1;Q2', '2020-01;2020-02'])(
  'knows the periods %s across a table',
  (names) => {
    expect(read(`City;${names}`, 'Alfa;10;15', 'Bravo;20;5').periods).toEqual(names.split(';'));
    expect(read(`Year;${names}`, '2020;10;15', '2021;20;5').periods).toEqual(['2020', '2021']);
  },
);

test('finds colours behind names', () => {
  expect(['Alfa #ff3366', '#fff', 'Route #101', 'Alfa #ff3366aa', '🚀 Alfa'].map(_cat)).toEqual([
    { name: 'Alfa', color: '#ff3366' },
    { name: '#fff', color: '#fff' },
    { name: 'Route', color: '#101' },
    { name: 'Alfa #ff3366aa', color: null },
    { name: '🚀 Alfa', color: null },
  ]);
});

test('names columns without a heading in the language of the interface', () => {
  const names = (): unknown => table(read('2020;1;2', '2021;3;4'))[1];
  expect(names()).toEqual(['Series 1', 'Series 2']);
  I18N.lang = 'pl';
  expect(names()).toEqual(['Seria 1', 'Seria 2']);
});

test('says why a text is no data', () => {
  expect(['', ' \n\n', '// note', 'Hello', 'A;B;C'].map((text) => D.parse(text))).toEqual([
    { ok: false, err: 'empty' },
    { ok: false, err: 'empty' },
    { ok: false, err: 'empty' },
    { ok: false, err: 'nonumbers' },
    { ok: false, err: 'nonumbers' },
  ]);
});

test('keeps what it read for the next frame, but not for ever', () => {
  const first = D.parse('Alfa: 1');
  expect(D.parse('Alfa: 1')).toBe(first);
  for (let i = 0; i < 21; i++) D.parse(`Bravo: ${i}`);
  expect(D.parse('Alfa: 1')).not.toBe(first);
});
