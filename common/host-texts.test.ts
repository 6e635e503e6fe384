import { expect, test, vi } from 'vitest';
import { hostText, MAIN_STRINGS } from './host-texts';

test('a missing or empty text falls back to Polish, then to the key', () => {
  vi.spyOn(MAIN_STRINGS.en, 'yes', 'get').mockReturnValue('');
  expect(hostText('en', 'no')).toBe('No');
  expect(hostText('en', 'yes')).toBe('Tak');
  expect(hostText('en', 'unknown')).toBe('unknown');
  expect(hostText('en', 'constructor')).toBe('constructor');
});
