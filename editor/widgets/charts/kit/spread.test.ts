/*
 * Checks that labels 10 high, between 0 and 100, keep their wishes or give way.
 */
import { expect, test } from 'vitest';
import { spread } from './spread';

test('labels stay where they belong, or make room for one another', () => {
  const places = (...wishes: number[]): number[] =>
    spread(
      wishes,
      wishes.map(() => 10),
      0,
      100,
    );
  expect(places(20, 50, 80)).toEqual([20, 50, 80]);
  expect(places(50, 50)).toEqual([45, 55]);
  // The last two touch the bottom edge: 85 and 95.
  expect(places(20, 98, 99)).toEqual([20, 85, 95]);
  expect(places(-40, 2)).toEqual([5, 15]);
});
