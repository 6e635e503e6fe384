/*
 * Checks the steps that the ruler and the graph choose for a given span, and the ruler's labels,
 * at 30 frames a second.
 */
import { expect, test } from 'vitest';
import { S } from '../../model/s';
import { state } from '../state';
import { _niceStep } from './graph';
import { _ticks } from './scale';

// In the first case a second takes 350 pixels: five frames make 58, too few, and ten make 117.
test.each([
  [0, 2, 700, '0s 0s+10 0s+20 1s 1s+10 1s+20 2s'],
  [0.9, 3.1, 320, '1s 1.5s 2s 2.5s 3s'],
  [0, 60, 700, '0s 10s 20s 30s 40s 50s 60s'],
])('the ruler from %d to %d s, %i px wide: %s', (t0, t1, width, labels) => {
  S.newProject();
  S.project.fps = 30;
  state.view = { t0, t1 };
  expect(
    _ticks(width)
      .map(({ label }) => label)
      .join(' '),
  ).toBe(labels);
});

test('lines of the graph stand at round values', () => {
  expect([9, 13, 25, 0.4].map((span) => _niceStep(span, 4))).toEqual([2, 2, 5, 0.1]);
});
