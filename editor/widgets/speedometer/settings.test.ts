import { expect, test } from 'vitest';
import { newReading } from './region/region';
import { readingOf, settingsOf } from './settings';

const read = (stored: object) => settingsOf({ kind: 'speedo', ...stored });

test('what is empty or damaged has its default', () => {
  expect(read({ max: 0, major: '', sweep: null, min: 'x' })).toMatchObject({
    max: 240,
    major: 20,
    sweep: 240,
    min: 0,
  });
  expect(read({ accent: '#00ff00', needle: '', face: 'url(x)' })).toMatchObject({
    needle: '#00ff00',
    face: '#0d1117',
  });
  expect([null, '', 100, undefined].map((redFrom) => read({ redFrom }).redFrom)).toEqual([
    null,
    null,
    100,
    200,
  ]);
});

test('a reading is taken as it is stored, unless it is damaged', () => {
  const plain = newReading({ mediaId: 'film', variant: '' }, { x: 0, y: 0, w: 1, h: 1, rot: 0 });
  const sound = { ...plain, segs: [{ t0: 0, dt: 0.1, v: [1, null] }] };
  expect(readingOf({ kind: 'speedo', read: sound })).toBe(sound);
  for (const damage of [
    { x: null },
    { keys: [{ t: 1 }] },
    { segs: [{ t0: 0, dt: 0, v: [] }] },
    { dirty: [1] },
  ])
    expect(readingOf({ kind: 'speedo', read: { ...sound, ...damage } })).toBeNull();
});
