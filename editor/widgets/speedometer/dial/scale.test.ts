/*
 * Pins down how scaleOf turns loose settings into a usable scale, and how angles, numbers, small
 * ticks and the red zone follow from it.
 */
import { expect, test } from 'vitest';
import { defaults } from '../settings';
import { _nice, angleOf, leastStep, scaleOf, ticksOf } from './scale';

const scale = (settings: Partial<ReturnType<typeof defaults>>) => scaleOf({ ...defaults(), ...settings });
const degrees = (radians: number): number => Math.round((radians * 180) / Math.PI);

test('a dial opens below, and the needle stays on its scale', () => {
  const usual = scale({});
  // A sweep of 240° leaves a gap of 120° centred below, so the scale runs from 150° to 390°, and
  // its middle value of 120 points straight up at 270°.
  expect([-5, 0, 120, 240, 999].map((v) => degrees(angleOf(usual, v)))).toEqual([150, 150, 270, 390, 390]);
  const sweeps = [30, 300, 350].map((sweep) => scale({ sweep }));
  expect(sweeps.map(({ start, end }) => degrees(end - start))).toEqual([90, 300, 320]);
  expect(scale({ min: 50, max: 20 })).toMatchObject({ lo: 50, hi: 51 });
});

test('numbers never stand closer than a fortieth of the scale', () => {
  expect(scale({ major: 1 }).numbers).toHaveLength(41);
  expect(leastStep({ min: 0, max: 240 })).toBe(6);
  // 250 / 20 is 12.5, so only twelve whole steps fit and the last number falls short of the end.
  expect(scale({ max: 250, major: 20 }).numbers.at(-1)).toBe(240);
  expect([12, 12.0000001, 12.5].map(_nice)).toEqual(['12', '12', '12.5']);
});

test('small ticks stand between numbers only', () => {
  const small = (minor: number) =>
    ticksOf(scale({ max: 50, major: 20, minor }))
      .filter(({ isMajor }) => !isMajor)
      .map(({ v }) => v);
  expect(small(1)).toEqual([10, 30]);
  // The numbers 0, 20 and 40 leave two gaps, hence the halving: 4.6 rounds to 5 ticks a gap, 12 is
  // capped at 9.
  expect([4.6, 12, -3].map((minor) => small(minor).length / 2)).toEqual([5, 9, 0]);
});

test.for([
  [null, null],
  [240, null],
  [-20, 0],
  [200, 200],
])('the red zone from %s begins at %s', ([redFrom, from]) => {
  expect(scale({ redFrom }).redFrom).toBe(from);
});
