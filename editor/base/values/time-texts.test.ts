import { expect, test } from 'vitest';
import { durShort, fmtTime, parseTime, timecode } from './time-texts';

test.each([
  [38 / 30, 30, '00:00:01:08'],
  [3723.5, undefined, '01:02:03:15'],
  [-2, 30, '00:00:00:00'],
  [Number.NaN, 29.97, '00:00:00:00'],
  [9.9999, 29.97, '00:00:09:29'],
  [1, 30.0000005, '00:00:01:00'],
])('timecode of %f s at %s fps is %s', (sec, fps, text) => expect(timecode(sec, fps)).toBe(text));

test.each([
  [0, '0:00'],
  [5.25, '0:05.3'],
  [9.96, '0:10'],
  [59.96, '1:00'],
  [83.5, '1:23.5'],
  [119.97, '2:00'],
  [600, '10:00'],
  [Infinity, '0:00'],
])('%f s is shown as %s', (sec, text) => expect(fmtTime(sec)).toBe(text));

test.each([
  ['1:23.5', 83.5],
  [' 83,5 ', 83.5],
  ['01:02:03', 3723],
  ['1:', 60],
  ['1:x', Number.NaN],
  ['  ', Number.NaN],
  [5, Number.NaN],
])('"%s" typed means %f s', (text, sec) => expect(parseTime(text)).toBe(sec));

test('a short length is rounded down and empty while unknown', () => {
  expect(durShort(75.9)).toBe('1:15');
  expect(durShort(Number.NaN)).toBe('');
});
