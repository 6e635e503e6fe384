import { expect, test } from 'vitest';
import { D } from '../data/d';
import { S0 } from '../kit/s0';
import { chartDefaults, readChart } from '../settings';
import type { Ready } from '../types';
import { filmOf, rangeAt, valueAt } from './film';
import { labelPlaces } from './labels';

const d = D.parse('Year;A;B\n2020;10;20\n2021;40;20\n2022;100;-50') as Ready;
const film = filmOf(d, 2);

test('lines end at their values, and the scale doesn’t look ahead', () => {
  expect(film.series.map((line) => [1, 1.5, 2].map((x) => valueAt(line, x)))).toEqual([
    [40, 70, 100],
    [20, -15, -50],
  ]);
  expect([0, 1.5, 2].map((x) => rangeAt(film, x).map(Math.round))).toEqual([
    [0, 22],
    [-16, 77],
    [-55, 110],
  ]);
});

test('labels pass one another without a jump', () => {
  const w = readChart({ ...chartDefaults('chartLine'), kind: 'chartLine' });
  const places = Array.from({ length: 13 * 60 }, (_, frame) => {
    const { rank } = labelPlaces(film.series, S0.timing({ duration: 12 }, frame / 60, w, 3));
    return rank[0];
  });
  expect([places[0], places.at(-1)]).toEqual([1, 0]);
  const steps = places.slice(1).map((place, i) => Math.abs(place - places[i]));
  expect(Math.max(...steps)).toBeLessThan(0.1);
});
