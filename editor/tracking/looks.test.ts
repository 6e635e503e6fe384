import { beforeEach, expect, test } from 'vitest';
import { S } from '../model/s';
import { looksTowards, startIn } from './looks';
import { inOrder } from './pictures';

beforeEach(() => {
  S.newProject();
  S.project.fps = 30;
});

const frames = (times: number[]) => times.map((time) => Math.round(time * 30 * 100) / 100);

test('every second frame is looked at, and the last one', () => {
  expect(frames(looksTowards(1, 1.3))).toEqual([32, 34, 36, 38, 39]);
  expect(frames(looksTowards(0.2, 0))).toEqual([4, 2, 0]);
  expect(looksTowards(1, 1.05)).toEqual([]);
  expect(looksTowards(1 / 30, 0)).toEqual([]);
  S.project.fps = 24;
  expect(looksTowards(0, 1)).toHaveLength(12);
});

test('tracking starts at the playhead where both clips are there, with some way to go', () => {
  const stretch = { from: 2.05, to: 4 };
  expect([0, 2.05, 3, 9].map((playhead) => startIn(stretch, playhead))).toEqual([2.05, 2.05, 3, 118 / 30]);
});

test('the way back is read forwards, stretch by stretch', async () => {
  const read: number[] = [];
  const seconds = Array.from({ length: 100 }, (_, i) => 100 - i);
  const reading = inOrder(seconds, false, async (second) => {
    read.push(second);
    return second;
  });
  const given: number[] = [];
  for await (const second of reading) given.push(second);
  expect(given).toEqual(seconds);
  expect(read.filter((second, i) => second < read[i - 1]!)).toHaveLength(2);
});
