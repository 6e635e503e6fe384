import { expect, test } from 'vitest';
import { findTests } from './find-tests.mjs';

const FILES = [
  { path: 'editor/menus.test.ts', text: `test('opens', () => {});` },
  {
    path: 'editor/keys.test.ts',
    text: `test.runIf(isLinux)(\n  'Escape closes menus (all)',\n  () => {});\nclick('copies');`,
  },
  {
    path: 'editor/submenus/keyframes.test.ts',
    text: `vi.mock('../menus', () => ({}));\nconst all = find('menus', 1);\ntest('the submenus of a keyframe', () => {});`,
  },
  {
    path: 'editor/table.test.ts',
    text: `test.each([\n  ['Enter', 13],\n])('%s has the code %i', (key, code) => {});`,
  },
];

test.each([
  ['a word in a path and in names elsewhere', ['menus'], [['menus'], ['keys', '-t', '\\bmenus\\b']]],
  ['a part where no path has the whole word', ['keyframe'], [['submenus/keyframes']]],
  ['a phrase is taken as it is', ['menus (all)'], [['keys', '-t', 'menus \\(all\\)']]],
  ['a name that a table makes', ['Enter has the code 13'], [['table', '-t', 'Enter has the code 13']]],
  ['several words', ['menus.', 'code'], [['menus'], ['table', '-t', 'menus\\.|\\bcode\\b']]],
  ['what stands nowhere', ['copies', 'Enter has the code 14'], []],
])('%s', (_, words, runs) => {
  const short = findTests(words, FILES).map((run) =>
    run.map((arg) => arg.replace(/^editor\/|\.test\.ts$/g, '')),
  );
  expect(short).toEqual(runs);
});
