import { expect, test } from 'vitest';
import { film } from '../../../tests/films/film';
import { clockDefaults } from './settings';
import { digital, parse, timeAt } from './time';

test('times of day are read as people write them', () => {
  const typed = ['8', '8.05', '08:05:30', '24:00', '7:60', '7:30:60', 'noon'];
  const none = [undefined, undefined, undefined, undefined];
  expect(typed.map(parse)).toEqual([28_800, 29_100, 29_130, ...none]);
  const h12 = { h12: true, digiSec: false };
  expect([0, 43_200].map((time) => digital(h12, time))).toEqual(['12:00 AM', '12:00 PM']);
});

test('the hands follow the recording, or run from one hour to another', () => {
  const { A, B } = film('text 0-8', 'video 0-4', 'audio');
  const w = clockDefaults();
  const span = { ...w, mode: 'span', startClock: '22.30', endClock: '1:00' };
  expect(timeAt(A, span, 4)).toBe(85_500);
  expect(digital({ h12: true, digiSec: false }, 85_500)).toBe('11:45 PM');
  B.speed = 20;
  expect(timeAt(A, w, 5)).toBe(43_200 + 81);
  B.freeze = true;
  expect(timeAt(A, w, 5)).toBe(43_200 + 1);
});
