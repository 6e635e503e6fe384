import { expect, test } from 'vitest';
import { steer, type Course } from './steer';

const course: Course = { drift: 0, isFresh: false, isSilent: false, isSeeking: false, sinceJump: Infinity };
const JUMP = { jump: true, factor: 1 };

test.each<[string, Partial<Course>, { jump: boolean; factor: number }]>([
  ['a late sound hurries inaudibly', { drift: -0.3 }, { jump: false, factor: 1.04 }],
  ['an early one waits as gently', { drift: 0.02 }, { jump: false, factor: 0.993 }],
  ['beyond half a second it jumps', { drift: 0.51 }, JUMP],
  ['the picture beside another sound jumps much sooner', { drift: -0.3, isSilent: true }, JUMP],
  ['but not again at once', { drift: -0.3, isSilent: true, sinceJump: 390 }, { jump: false, factor: 1.24 }],
  ['a clip that has just come in jumps to its place', { drift: 0.07, isFresh: true, sinceJump: 150 }, JUMP],
  ['a jump under way is left alone', { drift: 2, isSeeking: true }, { jump: false, factor: 0.96 }],
])('%s', (_name, changes, expected) => {
  const { jump, factor } = steer({ ...course, ...changes });
  expect({ jump, factor: Number(factor.toFixed(6)) }).toEqual(expected);
});
