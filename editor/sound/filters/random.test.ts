import { expect, test } from 'vitest';
import { _seed } from '../../base/values/random';
import { _rng } from './random';

test('an id always gives the same numbers', () => {
  expect(['', 'a', 'whoosh'].map(_seed)).toEqual([2166136261, 0xe40c292c, 0xbf41b853]);
  const r = _rng(_seed('whoosh'));
  expect([r(), r(), r()].map((v) => v.toFixed(5))).toEqual(['0.13405', '0.93397', '0.00359']);
});
