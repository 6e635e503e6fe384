import { beforeEach, expect, test } from 'vitest';
import { S } from '../model/s';
import type { MediaItem } from '../model/types';
import { lookAt, looksThrough, looksTowards, startIn } from './looks';
import { inOrder } from './pictures';
import type { Piece } from './pieces';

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
  const readNext = async (second: number) => {
    read.push(second);
    return second;
  };
  const reading = inOrder(seconds, false, readNext, () => false);
  const given: number[] = [];
  for await (const second of reading) given.push(second);
  expect(given).toEqual(seconds);
  expect(read.filter((second, i) => second < read[i - 1])).toHaveLength(2);
});

test('who stops early may close what was read from: nothing is being read any more', async () => {
  let isReading = false;
  const readNext = async () => {
    isReading = true;
    await new Promise((later) => setTimeout(later, 5));
    isReading = false;
  };
  for await (const _ of inOrder([1, 2, 3], true, readNext, () => false)) {
    expect(isReading).toBe(true);
    break;
  }
  expect(isReading).toBe(false);
});

test('over a cut the looks go on through what was cut out, unless that is long', () => {
  const media = { id: 'm', path: '/film.mp4' } as MediaItem;
  const piece = (from: number, second: number): Piece => {
    const clip = { ...S.makeClip(media, from, 1), in: second };
    return { film: { clip, media, w: 960, h: 540 }, from, to: from + 1 };
  };
  const [first, second, far] = [piece(0, 0), piece(1, 2), piece(2, 90)];
  const on = looksThrough([first, second, far], lookAt(first.film, 0.9), 1);
  const back = looksThrough([second, first], lookAt(second.film, 1.1), -1);
  const shown = on.flatMap(({ t }) => t ?? []);
  expect(frames(shown).slice(0, 4)).toEqual([29, 30, 32, 34]);
  expect(frames(shown).slice(-3)).toEqual([86, 88, 90]);
  expect(frames(back.flatMap(({ t }) => t ?? []).slice(0, 4))).toEqual([31, 30, 29, 27]);
  for (const looks of [on, back]) {
    const steps = looks.slice(1).map((look, i) => Math.abs(look.second - looks[i].second));
    expect(steps.filter((step) => step > 1 / 15 + 1e-6)).toHaveLength(looks === on ? 1 : 0);
    expect(looks.filter(({ t }) => t === null)).toHaveLength(15);
  }
  expect(on.filter(({ isNew }) => isNew).map(({ t }) => t)).toEqual([1, 2]);
});
