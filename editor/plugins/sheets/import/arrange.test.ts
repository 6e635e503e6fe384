/*
 * Runs the edits of an import on two rows, `abcd` and `ef`, in which a letter stands for a frame,
 * and compares the outcome as text. All tests share the one `state`, which is filled anew before
 * each of them, so the imported edits find their rows and selection there. The table applies an
 * edit and then takes it back with a single `cofnij`; the later tests look at clicks, the limit of
 * the history and what the plan leaves out.
 */
import { beforeEach, expect, test } from 'vitest';
import {
  nowyRzad,
  odwroc,
  podziel,
  polacz,
  pomin,
  powiel,
  przenies,
  usunZaznaczone,
  wahadlo,
} from './arrange';
import { cofnij } from './history';
import { plan } from './plan';
import { wybierz } from './select';
import { _kl, allFrames, allRows, type ImportRow, state } from './state';

const row = (letters: string): ImportRow => ({
  nazwa: letters,
  rodzaj: null,
  stan: 'walk',
  fps: 0,
  klatki: [...letters].map((url) => _kl({ url, mediaId: 'm', crop: [0, 0, 1, 1], ax: 0, oh: 1 })),
});
/** A frame's letter and whether it is skipped, row by row. */
const rows = (): string =>
  allRows()
    .map(({ klatki }) => klatki.map(({ url, wl }) => url + (wl === false ? '-' : '')).join(''))
    .join(' ');
const ids = (letters: string): Set<number> =>
  new Set(
    allFrames()
      .filter(({ url }) => letters.includes(url))
      .map(({ fid }) => fid),
  );
const selected = (): string =>
  allFrames()
    .filter(({ fid }) => state._zazn.has(fid))
    .map(({ url }) => url)
    .join('');

beforeEach(() => {
  const wiersze = ['abcd', 'ef'].map(row);
  Object.assign(state, {
    _zr: [{ id: 'z', typ: 'klatki', nazwa: 'z', wiersze }],
    _hist: [],
    _zazn: new Set(),
  });
});

// Changes that need a row look it up inside a function, as the table is built before `beforeEach`
// has filled the state. In the first case the three frames before place 3 are a, b and c; without
// the moving a and b one is left, so they land at place 1: `cabd`.
test.each<[what: string, selection: string, change: () => void, after: string]>([
  ['moves within a row', 'ab', () => przenies(allRows()[0], 3), 'cabd ef'],
  ['moves in reading order, and drops the empty row', 'fea', () => przenies(allRows()[0], 4), 'bcdaef'],
  ['makes a row', 'be', () => nowyRzad(), 'acd f be'],
  ['splits a row', 'cd', podziel, 'ab cd ef'],
  ['splits no row at its start', 'ab', podziel, 'abcd ef'],
  ['joins rows', '', () => polacz(state._zr[0], 1), 'abcdef'],
  ['turns a row round', '', () => odwroc(allRows()[0]), 'dcba ef'],
  ['lets a row swing', '', () => allRows().forEach(wahadlo), 'abcdcb ef'],
  ['copies', 'ae', powiel, 'aabcd eef'],
  ['deletes', 'aef', usunZaznaczone, 'bcd'],
  ['skips', 'ab', () => pomin(), 'a-b-cd ef'],
])('%s, and takes that back', (_what, selection, change, after) => {
  state._zazn = ids(selection);
  change();
  expect(rows()).toBe(after);
  // An edit that changed nothing, such as the split at a row's start, has made no step, and
  // `cofnij` then finds an empty history.
  cofnij();
  expect(rows()).toBe('abcd ef');
});

test('Shift selects from the frame that was clicked last', () => {
  const click = (letter: string, keys: { shiftKey?: boolean; ctrlKey?: boolean } = {}): string => {
    const [fid] = ids(letter);
    wybierz(fid, { shiftKey: false, ctrlKey: false, metaKey: false, ...keys });
    return selected();
  };
  expect([click('c'), click('e', { shiftKey: true }), click('a', { shiftKey: true, ctrlKey: true })]).toEqual(
    ['c', 'cde', 'abcde'],
  );
  usunZaznaczone();
  // The frames clicked before are deleted, so Shift has no frame to start from.
  expect(click('f', { shiftKey: true })).toBe('');
  expect([click('f'), click('f')]).toEqual(['f', '']);
});

test('of 41 steps the last 40 can be undone', () => {
  // The history drops its oldest copy, `abcd`, at the 41st step. The oldest left is the one after
  // the first turn, `dcba`, and the ten surplus undos do nothing.
  for (let i = 0; i < 41; i++) odwroc(allRows()[0]);
  for (let i = 0; i < 50; i++) cofnij();
  expect(rows()).toBe('dcba ef');
});

test('skipped frames and rows without a state are left out', () => {
  pomin(ids('bc'));
  allRows()[1].stan = '+  ';
  expect(plan().map(({ stan, klatki }) => [stan, klatki.length])).toEqual([['walk', 2]]);
});
