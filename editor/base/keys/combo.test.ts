import { expect, test } from 'vitest';
import { combo, parts, safeInField } from './combo';

interface Press extends Partial<KeyboardEvent> {
  altGr?: boolean;
}

const press = ({ altGr = false, ...init }: Press): KeyboardEvent =>
  ({ code: '', getModifierState: () => altGr, ...init }) as unknown as KeyboardEvent;

const ctrlKey = true;
const shiftKey = true;

test.each<[string, string | null, Press]>([
  ['a Cyrillic layout', 'Ctrl+C', { key: 'с', code: 'KeyC', ctrlKey }],
  ['a Latin layout keeps its letters', 'Q', { key: 'q', code: 'KeyA' }],
  [
    'AltGr types, though it comes as Ctrl+Alt',
    'Ą',
    { key: 'ą', code: 'KeyA', altGr: true, ctrlKey, altKey: true },
  ],
  ['the system key is Ctrl', 'Ctrl+K', { key: 'k', code: 'KeyK', metaKey: true }],
  ['all modifiers in order', 'Ctrl+Alt+Shift+→', { key: 'ArrowRight', ctrlKey, altKey: true, shiftKey }],
  ['Shift is in the sign', '+', { key: '+', code: 'Equal', shiftKey }],
  ['the same on the keypad', '+', { key: '+', code: 'NumpadAdd' }],
  ['a digit keeps Shift', 'Shift+1', { key: '1', code: 'Digit1', shiftKey }],
  ['Space', 'Shift+Space', { key: ' ', code: 'Space', shiftKey }],
  ['an old name', 'Delete', { key: 'Del' }],
  ['F24', 'F24', { key: 'F24' }],
  ['F25', null, { key: 'F25' }],
  ['Shift alone', null, { key: 'Shift', shiftKey }],
  ['a dead key', null, { key: 'Dead', code: 'Quote' }],
  ['a letter being composed', null, { key: 'a', code: 'KeyA', isComposing: true }],
  ['a chosen autofill entry', null, {}],
])('%s: %s', (_, expected, init) => {
  expect(combo(press(init))).toBe(expected);
});

test('a combination falls into its keys, of which one may be the plus', () => {
  expect(['+', 'Ctrl++', 'Ctrl+Shift+Z', '-'].map(parts)).toEqual([
    ['+'],
    ['Ctrl', '+'],
    ['Ctrl', 'Shift', 'Z'],
    ['-'],
  ]);
});

test('only what types nothing acts in a text field', () => {
  const combinations = ['Ctrl+S', 'Alt+←', 'F5', 'Shift+F5', 'F', 'Shift+S', 'Delete', '+'];
  expect(combinations.filter(safeInField)).toEqual(['Ctrl+S', 'Alt+←', 'F5', 'Shift+F5']);
});
