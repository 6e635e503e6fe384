/*
 * Checks the arithmetic of the countdown without drawing anything: the written number, the moment
 * of zero, the warning and pop of the last seconds, and typed lengths.
 */
import { expect, test } from 'vitest';
import { fmtDur, parseDur } from '../core/panel/durations';
import { countdownDefaults, countdownText, isWarning, pop, remaining, zeroAt } from './time';

const w = countdownDefaults();

// Each row gives the whole before the rest, while `countdownText` takes the rest first.
test.each([
  ['auto', '.', 10, 9.2, '10'],
  ['auto', '.', 10, 0.1, '1'],
  ['auto', '.', 10, 0, '0'],
  ['auto', '.', 90, 89.4, '01:30'],
  ['auto', '.', 3601, 3601, '01:00:01'],
  ['mm:ss', '.', 5400, 5400, '90:00'],
  ['ss.d', ',', 10, 9.65, '9,7'],
  ['mm:ss.cc', '.', 90, 89.97, '01:29.97'],
])('%s with "%s" of %d s writes %d s as %s', (format, decSep, whole, rest, text) => {
  expect(countdownText({ ...w, format, decSep }, rest, whole)).toBe(text);
});

test('zero brings its caption, and stands where it was put', () => {
  expect(countdownText({ ...w, endText: ' GO! ' }, -1, 10)).toBe('GO!');
  // A start of -6 plus 10 s puts zero at 4 s.
  const early = { ...w, startAt: -6 };
  expect([zeroAt({ duration: 8 }, early), remaining({ duration: 8 }, early, 0)]).toEqual([4, 4]);
  // Still waiting at 1 s: 3 + 10 - 1 would be 12, but no more than the whole is left.
  expect(remaining({ duration: 8 }, { ...w, startAt: 3 }, 1)).toBe(10);
});

test('only the last seconds have a colour of their own, and pop as they come up', () => {
  expect([3.1, 3, 0.01, 0].map((rest) => isWarning(w, rest))).toEqual([false, true, true, false]);
  // At 2.5 the "3" has stood for half a second, longer than the 0.32 s that its pop lasts.
  expect([3, 2.5, 0, -1].map((rest) => Number(pop(w, rest).toFixed(2)))).toEqual([1.26, 1, 1.32, 1]);
  expect(pop({ ...w, pulse: false }, 3)).toBe(1);
});

test('lengths are read and written as people do', () => {
  const typed = ['12,5', '1:30', '1:02:05', '0:5', '1:300', 'x', ''];
  expect(typed.map(parseDur)).toEqual([12.5, 90, 3725, 5, undefined, undefined, undefined]);
  expect([90, 12.5, 3725, 59.96].map(fmtDur)).toEqual(['1:30', '0:12,5', '1:02:05', '1:00']);
});
