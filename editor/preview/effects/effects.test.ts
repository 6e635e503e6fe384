import { expect, test } from 'vitest';
import { S } from '../../model/s';
import type { ClipEffects } from '../../model/types';
import { Effects } from './effects';
import { pingpong, rnd } from './random';

test.each<[Partial<ClipEffects>, string]>([
  [{}, 'none'],
  [{ preset: 'gone', blur: -1 }, 'none'],
  [{ blur: 1e300 }, 'blur(1000px)'],
  [
    { preset: 'cold', brightness: 1.1, hue: 30, sharpen: true },
    'hue-rotate(15deg) saturate(1.1) brightness(1.02) brightness(1.1) hue-rotate(30deg) url(#f-sharpen)',
  ],
  [
    { enhance: true, sharpen: true, blur: 2, saturate: 0, contrast: 0.5, hue: -15 },
    'contrast(0.5) saturate(0) hue-rotate(-15deg) blur(2px) url(#f-enhance)',
  ],
])('the filter of %o', (changes, filter) => {
  const clip = S.makeClip(null, 0, 1);
  Object.assign(clip.effects, changes);
  expect(Effects.buildFilter(clip)).toBe(filter);
});

test('only known blend modes reach the surface', () => {
  const ids = ['', 'normal', 'source-over', 'destination-out', 'constructor', 'lighter', 'soft-light'];
  expect(ids.map(Effects.blendOp)).toEqual([null, null, null, null, null, 'lighter', 'soft-light']);
});

test('chance depends on its seeds alone', () => {
  expect(rnd(0, 0)).toBe(0);
  expect(rnd(3, 7)).toBeCloseTo(0.372685, 6);
  expect([0, 1, -2, 0.5, -0.5, 0.25].map(pingpong)).toEqual([-1, -1, -1, 1, 1, 0]);
});
