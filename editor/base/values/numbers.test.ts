import { expect, test } from 'vitest';
import { uid } from './numbers';

test('ids made in the same instant differ', () => {
  const ids = Array.from({ length: 100_000 }, uid);
  expect(new Set(ids).size).toBe(ids.length);
  expect(ids[0]).toMatch(/^id[\da-z]{9,14}$/);
});
