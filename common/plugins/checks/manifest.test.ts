/*
 * Pins down which manifests sprawdzManifest accepts, the exact text and order of its messages, and
 * what it fills in for missing or wrong fields. Most cases start from one valid manifest and
 * replace some of its fields, so that a message can be traced to the value that caused it. The
 * last test compares version numbers with porownajWersje.
 */
import { expect, test } from 'vitest';
import { porownajWersje } from '../format';
import { sprawdzManifest } from './manifest';

/**
 * Has just the fields without a default; leaving one out or spoiling it causes an error.
 */
const complete = { id: 'pl.x', name: 'X', version: '1.0.0', author: 'A', widgets: ['a'] };

const MESSAGES = {
  format: 'manifest.format: nieznana wersja formatu (2)',
  id: 'manifest.id: wymagany identyfikator w odwróconej domenie, np. pl.drumo.moje-widzety',
  name: 'manifest.name: wymagana nazwa (do 60 znaków)',
  version: 'manifest.version: wymagana wersja w formacie 1.0.0',
  apiVersion: 'manifest.apiVersion: liczba całkowita ≥ 1',
  minApp: 'manifest.minApp: wersja w formacie 0.26.0',
  author: 'manifest.author: wymagany autor (do 80 znaków)',
  widgets: 'manifest.widgets: lista identyfikatorów widżetów (co najmniej jeden)',
};

// The messages are expected in the order in which the fields are checked. Format, API version and
// `minApp` are missing too, but have defaults and so cause none.
test('an empty manifest lacks five things, and has its types all the same', () => {
  const { manifest, bledy } = sprawdzManifest({});
  const { id, name, version, author, widgets } = MESSAGES;
  expect(bledy).toEqual([id, name, version, author, widgets]);
  expect(manifest).toEqual({
    format: 1,
    id: '',
    name: {},
    description: null,
    version: '',
    apiVersion: 1,
    minApp: null,
    author: '',
    license: '',
    website: null,
    widgets: [],
    logic: false,
    embeddable: true,
    gallery: null,
  });
});

// Values sit on both sides of each limit: "pl." with 61 letters has the 64 characters allowed,
// with 62 it has one too many. An author of 80 spaces and a letter fails because the length is
// counted before trimming.
test.each<[field: keyof typeof MESSAGES, good: unknown[], bad: unknown[]]>([
  ['format', [null, 1], [2]],
  [
    'id',
    ['pl.x', 'a.b.c.d.e.f', 'pl.my-plugin-2', `pl.${'x'.repeat(61)}`],
    ['pl', 'pl.X', 'pl..x', 'pl.-x', 'pl.x--y', 'a.b.c.d.e.f.g', `pl.${'x'.repeat(62)}`, '../x', {}],
  ],
  ['name', ['x'.repeat(60), { en: 'X', pl: ' ' }], ['x'.repeat(61), ' ', { pl: '', de: 'X' }, ['X'], 5]],
  ['version', ['1.0.0', '0.10.200'], ['1.0', '1.0.00', '1.0.0-beta', '10000.0.0', 1]],
  ['apiVersion', [null, 1], [0, -1, '1']],
  ['minApp', [null, '0.26.0'], ['0.26', {}]],
  ['author', ['A', 'x'.repeat(80)], [' ', `${' '.repeat(80)}x`]],
  ['widgets', [['a']], [[], 'a', undefined]],
])('%s', (field, good, bad) => {
  // Replaces a single field of the valid manifest.
  const errors = (value: unknown) => sprawdzManifest({ ...complete, [field]: value }).bledy;
  expect(good.map(errors)).toEqual(good.map(() => []));
  // Every bad value must give exactly one message, the one of its own field.
  expect(bad.map(errors)).toEqual(bad.map(() => [MESSAGES[field]]));
});

test('what is only decoration is dropped without a word', () => {
  // `embeddable` and `logic` react only to real booleans: 0 doesn't switch the first off and 1
  // doesn't switch the second on. The description is one character over its limit.
  const { manifest, bledy } = sprawdzManifest({
    ...complete,
    author: ' A ',
    name: { es: 'Y', de: 'Z' },
    description: 'x'.repeat(401),
    website: 'https://tavelo.example/"onclick="x',
    gallery: 'A b',
    embeddable: 0,
    logic: 1,
    widgets: ['constructor', 'a', 'a', 'B'],
  });
  expect(manifest).toMatchObject({
    author: 'A',
    name: { es: 'Y' },
    description: null,
    website: null,
    gallery: null,
    embeddable: true,
    logic: false,
    widgets: ['constructor', 'a'],
  });
  // Widget ids aren't decoration: a repeated or malformed one is dropped too, but with a message.
  expect(bledy).toEqual(['manifest.widgets: powtórzony a', 'manifest.widgets: zły identyfikator "B"']);
});

test('versions are compared number by number', () => {
  // As text, "1.10.0" would come before "1.9.9". Missing parts count as 0, which makes "1.0" equal
  // to "1.0.0" and puts "" below "0.0.1".
  const pairs = [
    ['1.10.0', '1.9.9'],
    ['1.0', '1.0.0'],
    ['1.99.99', '2'],
    ['', '0.0.1'],
  ];
  expect(pairs.map(([a, b]) => porownajWersje(a, b))).toEqual([1, 0, -1, -1]);
});
