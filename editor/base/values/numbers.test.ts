import { expect, test } from 'vitest';
import { MEGABYTE, megabytes, uid } from './numbers';

test('ids made in the same instant differ', () => {
  const ids = Array.from({ length: 100_000 }, uid);
  expect(new Set(ids).size).toBe(ids.length);
  expect(ids[0]).toMatch(/^id[\da-z]{9,14}$/);
});

test.each([
  [0, 1, '0.0'],
  [1, 1, '< 0.1'],
  [0.6 * MEGABYTE, 0, '< 1'],
  [12.34 * MEGABYTE, 1, '12.3'],
])('%d bytes with %d decimal places are "%s" megabytes', (bytes, places, text) => {
  expect(megabytes(bytes, places)).toBe(text);
});
