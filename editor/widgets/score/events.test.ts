/*
 * Checks that points stored out of order are tallied by their moment, and that no score falls
 * below zero.
 */
import { expect, test } from 'vitest';
import { S } from '../../model/s';
import type { WidgetClip } from '../core/types';
import { readScore, standingAt } from './events';

const clip = { ...S.makeClip(null, 0, 9000), text: { widget: { kind: 'score' } } } as WidgetClip;

test('points count from their moment on, and never below nothing', () => {
  const w = readScore({
    ...clip.text.widget,
    baseB: 2,
    events: [
      { t: 5, team: 'B', d: 1 },
      { t: 1, team: 'A', d: -1 },
      { t: 3, team: 'A', d: 1 },
    ],
  });
  const scores = [0, 1, 3, 4.99, 5].map((tl) => {
    const { A, B } = standingAt(w, tl);
    return `${A.now}:${B.now}`;
  });
  // At 1 s the −1 leaves A at 0 rather than in debt, so the +1 at 3 s makes it 1; 4.99 is still
  // before B's point.
  expect(scores).toEqual(['0:2', '0:2', '1:2', '1:2', '1:3']);
  expect(standingAt(w, 6)).toMatchObject({ B: { before: 2, s: 1 }, sLast: 1, last: { team: 'B' } });
});
