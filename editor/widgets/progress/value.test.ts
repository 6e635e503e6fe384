/*
 * Checks the progress reached at a given time and the text written for it, without drawing.
 * Settings go through `readProgress` as in the widget, so trimmed labels and defaults take part.
 */
import { expect, test } from 'vitest';
import { readProgress } from './settings';
import { progressAt, progressContent, progressText } from './value';

const settings = (changes: object) => readProgress({ kind: 'progress', ...changes });

test('0 % and 100 % stand where the user set them, or at the ends of the clip', () => {
  // The clip lasts 10 seconds, so without changes each second is 10 %.
  const at = (tl: number, changes = {}): string => {
    const w = settings(changes);
    return progressText(w, progressAt({ duration: 10 }, w, tl));
  };
  expect([0, 5, 10, 12].map((tl) => at(tl))).toEqual(['0%', '50%', '100%', '100%']);
  expect([1, 4, 7].map((tl) => at(tl, { startAt: 2, stopAt: 6 }))).toEqual(['0%', '50%', '100%']);
  // Left by a clip that was longer, and an end that doesn't follow its start.
  expect(at(10, { stopAt: 20 })).toBe('50%');
  // The end falls back to the clip's end: from 2 to 10 seconds, 6 is halfway.
  expect(at(6, { startAt: 2, stopAt: 1 })).toBe('50%');
  // At a quarter of the time, the figures agree with cubic curves: 0.25³ is 2 % for "in", and 1 −
  // 0.75³ is 58 % for "out".
  expect(['linear', 'smooth', 'out', 'in'].map((ease) => at(2.5, { ease }))).toEqual([
    '25%',
    '6%',
    '58%',
    '2%',
  ]);
  expect(at(2.5, { reverse: true })).toBe('75%');
});

test('the number is rounded with halves up, and stands where its label wants it', () => {
  // 0.0015 with one decimal is 1.5 tenths of a percent, which go up to 2. The label of blanks is
  // trimmed to nothing and adds no line.
  const cases = [
    [0.125, {}, '13%'],
    [0.005, {}, '1%'],
    [0.0015, { decimals: 1 }, '0.2%'],
    [0.4752, { decimals: 2, decSep: ',' }, '47,52%'],
    [1, { decimals: 1 }, '100.0%'],
    [0.64, { label: '  ' }, '64%'],
    [0.64, { label: 'Loading', labelPos: 'after' }, '64% Loading'],
    [0.64, { label: ' Loading', labelPos: 'above' }, 'Loading\n64%'],
    [0.64, { label: 'Loading' }, '64%\nLoading'],
  ] as const;
  expect(cases.map(([p, changes]) => progressContent(settings(changes), p))).toEqual(
    cases.map(([, , text]) => text),
  );
});
