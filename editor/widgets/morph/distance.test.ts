/*
 * Checks the distance transform of a small random grid against a brute-force search over the
 * marked cells.
 */
import { expect, test } from 'vitest';
import { rnd } from '../../preview/effects/random';
import { _edt2d } from './distance';

test('finds the nearest marked cell of each cell', () => {
  const N = 12;
  const site = Uint8Array.from({ length: N * N }, (_, i) => (rnd(i, 1) < 0.06 ? 1 : 0));
  const cells = [...site.keys()];
  const squareTo = (from: number, to: number): number =>
    ((from % N) - (to % N)) ** 2 + (Math.floor(from / N) - Math.floor(to / N)) ** 2;
  const marked = cells.filter((i) => site[i]);
  const { d2, near } = _edt2d(N, site);
  expect([...d2]).toEqual(cells.map((i) => Math.min(...marked.map((to) => squareTo(i, to)))));
  // Several sites can be equally near, so distances are compared, not indices. For an unmarked
  // cell, naming another unmarked one gives 0 and fails.
  expect([...near].map((to, i) => site[to] * squareTo(i, to))).toEqual([...d2]);
});
