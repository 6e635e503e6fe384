import { expect, test } from 'vitest';
import { bezpiecznaNazwaPliku } from './file-name';

test.each([
  ['a:b?.', 'a b'],
  ['../..\\Holiday\n2007. .', '.. .. Holiday 2007'],
  ['', 'DVD'],
  [undefined, 'DVD'],
  [' <|>*" ', 'DVD'],
  ['x'.repeat(100), 'x'.repeat(80)],
  ['あ'.repeat(80), 'あ'.repeat(73)],
  [`${'x'.repeat(79)}🎬`, 'x'.repeat(79)],
])('%j becomes %j', (text, expected) => expect(bezpiecznaNazwaPliku(text)).toBe(expected));
