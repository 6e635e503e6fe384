import { expect, test } from 'vitest';
import { changedParts, statsOf, wholeFilm, withResults } from './plan';

test('a film is read as often as wanted, and less often when it is long', () => {
  const perSecond = (length: number, rate: number): number => 1 / wholeFilm([[0, length]], rate)[0].dt;
  expect([30, 1, 0, 12].map((rate) => perSecond(60, rate))).toEqual([20, 2, 10, 12]);
  expect(perSecond(3600, 10)).toBeCloseTo(24_000 / 3600);
  const [{ seconds }] = wholeFilm([[9.6, 10.6]], 10);
  expect(seconds).toHaveLength(11);
  expect(seconds[10]).toBeCloseTo(10.6);
});

const steady = (value: number, n: number): number[] => Array<number>(n).fill(value);

test('only the samples of the changed stretches are read anew', () => {
  const segs = [{ t0: 10, dt: 0.1, v: steady(40, 21) }];
  const [job, ...others] = changedParts({ segs, dirty: [[11.25, 11.7]] });
  expect(others).toEqual([]);
  expect(job.into).toEqual({ segment: 0, first: 13 });
  expect(job.seconds).toHaveLength(5);
  const [{ v }] = withResults(segs, [{ job, v: steady(45, 5) }]);
  expect(v).toEqual([...steady(40, 13), ...steady(45, 5), ...steady(40, 3)]);
  expect(changedParts({ segs, dirty: [[1, 9.9]] })).toEqual([]);
  expect(changedParts({ segs, dirty: [[-1e9, 1e9]] })[0].seconds).toHaveLength(21);
});

test('the highest value leaves single spikes out', () => {
  const statsWith = (v: (number | null)[]) => statsOf([{ t0: 0, dt: 1, v }]);
  const upTo = (n: number): number[] => Array.from({ length: n }, (_, i) => i + 1);
  expect(statsWith([...upTo(100), null])).toEqual({ n: 101, ok: 100, max: 100 });
  expect(statsWith(upTo(1000)).max).toBe(991);
  expect(statsWith([null])).toEqual({ n: 1, ok: 0, max: null });
});
