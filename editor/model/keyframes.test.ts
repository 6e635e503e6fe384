import { beforeEach, expect, test } from 'vitest';
import { KF } from './keyframes';
import { S } from './s';
import type { Clip, Ease, Keyframe } from './types';

let clip: Clip;
beforeEach(() => {
  S.newProject();
  clip = S.makeClip(null, 0, 10);
});

test.each<[Ease | undefined, number]>([
  [undefined, 1.5625],
  ['linear', 2.5],
  ['in', 0.15625],
  ['out', 5.78125],
  ['hold', 0],
])('movement "%s" stands at %f after a quarter of the way', (e, v) => {
  clip.kf = {
    x: [
      { t: 0, v: 0, ...(e && { e }) },
      { t: 2, v: 10 },
    ],
  };
  expect(KF.value(clip, 'x', 0.5, 7)).toBeCloseTo(v, 10);
  expect([-1, 2, 9].map((t) => KF.value(clip, 'x', t, 7))).toEqual([0, 10, 10]);
  expect(KF.value(clip, 'y', 0.5, 7)).toBe(7);
});

test('several keys, two of them at one time, give each stretch its own movement', () => {
  clip.kf = {
    x: [
      { t: 0, v: 0, e: 'hold' },
      { t: 1, v: 4 },
      { t: 1, v: 6, e: 'linear' },
      { t: 2, v: 8 },
    ],
  };
  expect([0.999, 1, 1.5].map((t) => KF.value(clip, 'x', t, 7))).toEqual([0, 4, 7]);
});

test.each([
  [30, 1],
  [60, 2],
  [5, 1],
  [0, 1],
])('at %i fps a change 10 ms after a key leaves %i keys', (fps, count) => {
  S.project.fps = fps;
  KF.set(clip, 'x', 1, 5);
  KF.set(clip, 'x', 1.01, 6);
  expect(clip.kf.x).toHaveLength(count);
  expect(KF.at(clip, 'x', 1.01)!.v).toBe(6);
  KF.set(clip, 'x', 1.046, 7);
  expect(clip.kf.x).toHaveLength(count + 1);
});

test('a key added inside a stretch takes over "linear" and "hold" only', () => {
  const added = (e: Ease): Keyframe => {
    clip.kf = {
      x: [
        { t: 0, v: 0, e },
        { t: 2, v: 10 },
      ],
    };
    KF.set(clip, 'x', 1, 3);
    return clip.kf.x[1];
  };
  expect(added('hold')).toEqual({ t: 1, v: 3, e: 'hold' });
  expect(added('linear')).toEqual({ t: 1, v: 3, e: 'linear' });
  expect(added('in')).toEqual({ t: 1, v: 3 });
  expect(added('out')).toEqual({ t: 1, v: 3 });
  KF.set(clip, 'x', -1, 4);
  expect(clip.kf.x[0]).toEqual({ t: 0, v: 0, e: 'out' });
});

test('removing the last key of a property ends its animation', () => {
  KF.set(clip, 'x', 1.001, 5);
  KF.set(clip, 'y', 1.004, 5);
  KF.set(clip, 'opacity', 0.5, 0);
  expect(KF.times(clip)).toEqual([0.5, 1]);
  KF.removeAt(clip, 'x', 3);
  expect(KF.has(clip, 'x')).toBe(true);
  KF.removeAllAt(clip, 1);
  expect(Object.keys(clip.kf)).toEqual(['opacity']);
  KF.clear(clip);
  expect([clip.kf, KF.hasAny(clip)]).toEqual([{}, false]);
});
