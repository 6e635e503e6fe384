import { expect, test } from 'vitest';
import type { SpeedoReading } from '../types';
import { _applyRegion, _markDirty, isAnimated, markDirtyAround, newReading, regionAt } from './region';

const at = (x: number) => ({ x, y: 0, w: 0.1, h: 0.1, rot: 0 });

function reading(...keys: [t: number, x: number][]): SpeedoReading {
  const read = newReading({ mediaId: 'film', variant: '' }, at(0.5));
  read.keys = keys.map(([t, x]) => ({ t, ...at(x) }));
  return read;
}

const ALWAYS = [-1e9, 1e9];

test('the region moves evenly between keys, and rests before and after them', () => {
  const read = reading([10, 0.1], [20, 0.3]);
  expect([5, 15, 25].map((t) => regionAt(read, t).x)).toEqual([0.1, expect.closeTo(0.2), 0.3]);
  expect(regionAt(reading(), 5).x).toBe(0.5);
});

test('a change makes out of date what lies up to the keys on either side', () => {
  const read = reading([10, 0], [20, 0], [30, 0]);
  _applyRegion(read, 20.01, at(0.4));
  markDirtyAround(read, 20.01);
  expect(read).toMatchObject({ keys: [{ t: 10 }, { t: 20, x: 0.4 }, { t: 30 }], dirty: [[10, 30]] });
  _applyRegion(read, 25, at(0.6));
  expect(read.keys.map(({ t }) => t)).toEqual([10, 20, 25, 30]);
  const [single, fixed] = [reading([20, 0]), reading()];
  markDirtyAround(single, 20);
  markDirtyAround(fixed, 20);
  expect([single.dirty, fixed.dirty]).toEqual([[ALWAYS], [ALWAYS]]);
  _applyRegion(fixed, 20, at(0.7));
  expect([isAnimated(fixed), fixed.x]).toEqual([false, 0.7]);
});

test('stretches that nearly touch are read as one', () => {
  const dirtyWith = (from: number): unknown => {
    const read = reading();
    _markDirty(read, from, 3);
    _markDirty(read, 1, 2);
    return read.dirty;
  };
  expect([dirtyWith(2.04), dirtyWith(2.06)]).toEqual([
    [[1, 3]],
    [
      [1, 2],
      [2.06, 3],
    ],
  ]);
});
