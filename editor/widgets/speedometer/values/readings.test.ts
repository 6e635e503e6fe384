/*
 * Feeds hand-made samples, with null where nothing was read, to the steps between raw readings and
 * the needle: cleaning, looking up a moment and averaging around it. The last test passes one
 * settings object through several scale changes. No film or project is needed.
 */
import { expect, test } from 'vitest';
import type { WidgetSettings } from '../../core/types';
import { defaults } from '../settings';
import { _autoScale } from './auto-scale';
import { _clean, _sample, _smooth } from './readings';

const gap = (length: number): null[] => Array.from({ length }, () => null);

test('readings that stand alone or leap away are dropped', () => {
  // Each reading is held against the median of up to three neighbours on either side and itself:
  // 90 is 37 away from 53, where 13.25 is allowed, and 12 is 8 away from 4, where 6 is.
  for (const [v, cleaned] of [
    [[null, 50, ...gap(5)], gap(7)],
    [[50], [50]],
    [
      [50, 51, 52, 90, 53, 54, 55],
      [50, 51, 52, null, 53, 54, 55],
    ],
    [
      [3, 4, 12],
      [3, 4, null],
    ],
  ])
    expect(_clean(v)).toEqual(cleaned);
});

test('gaps are bridged as far as three seconds from either side', () => {
  const segs = [
    { t0: 0, dt: 0.1, v: [] },
    { t0: 10, dt: 0.1, v: [10, ...gap(19), 30] },
    { t0: 20, dt: 0.1, v: [10, ...gap(79), 90] },
  ];
  const at = (t: number) => _sample(segs, t);
  expect(at(11)).toBeCloseTo(20);
  // Thirty samples are searched each way. From 22 only the 10 is in reach, from 26 only the 90,
  // and from 24 neither, as both are 40 samples away.
  expect([22, 24, 26].map(at)).toEqual([10, null, 90]);
  expect([5, 9.96, 12.04, 12.2].map(at)).toEqual([null, 10, 30, null]);
  // The four offsets before second 10 give null and are left out, so the mean is of 10, 11.25,
  // 12.5, 13.75 and 15.
  expect(_smooth(segs, 10, 1)).toBeCloseTo(12.5);
  expect(_smooth(segs, 5, 1)).toBeNull();
});

test('the scale grows with what was read, and comes back', () => {
  const w: WidgetSettings = { kind: 'speedo', ...defaults() };
  expect(_autoScale(w, 300, 9)).toBe(false);
  expect(_autoScale(w, 250, 10)).toBe(true);
  expect(w).toMatchObject({ max: 280, autoMaxBase: 240, redFrom: 240 });
  expect(_autoScale(w, 200, 10)).toBe(false);
  expect(w).toMatchObject({ max: 240, redFrom: 200 });
  expect(w).not.toHaveProperty('autoMaxBase');
});
