import { expect, test } from 'vitest';
import { noFilters } from '../../model/clips/clips';
import { S } from '../../model/s';
import type { AudioFilters } from '../../model/types';
import { filtersActive } from '../clip-sound';
import { ensureFilters, filtKey, hasFx } from './filters';

const set = (changes: Partial<AudioFilters>): AudioFilters => ({ ...noFilters(), ...changes });

test.each([
  [{}, '-'],
  [{ notchQ: 40, fxAmount: 1 }, '-'],
  [{ fx: 'constructor' }, '-'],
  [{ hum: 50, hp: 120, lp: 9000 }, '50,3,120,9000,0,120,0,none,50'],
  [{ hp: 80.4, deess: 0.25, fx: '' }, '0,3,80,0,0,120,25,none,50'],
  [{ fx: 'hall', fxAmount: 0.55 }, '0,3,0,0,0,120,0,hall,55'],
])('the key of %o is %s', (changes, key) => {
  expect(filtKey(set(changes))).toBe(key);
});

test("a clip's settings are completed in its own record, and effects of other versions still count as set", () => {
  const clip = S.makeClip(null, 0, 1);
  const filters = Object.assign(clip.audio.filters, { hp: 90, fx: 'megaphone', fxAmount: 'loud' });
  expect([filtersActive(clip), hasFx(clip.audio.filters)]).toEqual([true, false]);
  expect(ensureFilters(clip)).toBe(filters);
  expect(filters).toEqual({ ...noFilters(), hp: 90, deess: 0, fx: 'megaphone', fxAmount: 0.5 });
});
