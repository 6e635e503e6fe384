import { expect, test } from 'vitest';
import { M, setLang } from './texts';

test('texts follow the editor, and unknown languages change nothing', () => {
  expect(M('importMedia')).toBe('Importuj multimedia');
  setLang('es');
  expect(M('importMedia')).toBe('Importar multimedia');
  for (const wrong of ['de', 'EN', '', null, undefined, 'toString', ['en']]) setLang(wrong);
  expect(M('importMedia')).toBe('Importar multimedia');
});
