import { afterEach, expect, test } from 'vitest';
import { film } from '../../../tests/films/film';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { state } from '../state';
import { halvingsFor } from './halvings';

const FOUR_K = { width: 3840, height: 2160 } as MediaItem;
const EIGHT_K = { width: 7680, height: 4320 } as MediaItem;
const placed = (transform: object) => ({ transform: { ...film('video 0-1').A.transform, ...transform } });
const keyed = (v: number): Partial<Clip> => ({
  kf: {
    scale: [
      { t: 0, v: 0.5 },
      { t: 2, v },
    ],
  },
});

afterEach(() => Object.assign(state, { _unit: 1, _zakres: { t0: 0, t1: Infinity } }));

test.each<[string, number, Partial<Clip>, MediaItem?]>([
  ['as large as the frame', 1, {}],
  ['four times as large', 2, {}, EIGHT_K],
  ['no larger than the frame', 0, {}, { width: 1920, height: 1080 } as MediaItem],
  ['fading in', 1, { videoFade: { in: 1, out: 0 } }],
  ['in a corner', 2, placed({ scale: 0.4, x: 500.5 })],
  ['enlarged a little', 0, placed({ scale: 1.01 })],
  ['turned', 1, placed({ rotation: 30 })],
  ['growing to the frame', 1, keyed(1)],
  ['growing beyond it', 0, keyed(2)],
  ['with a camera move', 0, { fx: { type: 'kenburns', intensity: 0.5 } }],
  ['fading into the next', 1, { transition: { type: 'fade', duration: 1 } }],
  ['zooming into the next', 0, { transition: { type: 'flash', duration: 1 } }],
])('a film %s is halved %i times', (_name, expected, properties, media = FOUR_K) => {
  const { A, B } = film('video 0-4 4-8');
  Object.assign(A, properties);
  expect(halvingsFor(A, media)).toBe(expected);
  // The next one is drawn by the same transition.
  if (properties.transition) expect(halvingsFor(B, media)).toBe(expected);
});

test('only the exported stretch and size count, and films inside compound clips keep what these show', () => {
  const { A } = film('video 0-4');
  Object.assign(A, keyed(2));
  state._zakres = { t0: 0, t1: 0.5 };
  expect(halvingsFor(A, FOUR_K)).toBe(1);
  const child = { ...A, id: 'child', kf: {} };
  Object.assign(A, { type: 'compound', children: [child] });
  state._unit = 0.5;
  expect(halvingsFor(child, FOUR_K)).toBe(1);
  S.project.tracks[0].clips = [{ ...A, type: 'video', children: null, kf: {} }];
  expect(halvingsFor(A, FOUR_K)).toBe(2);
  expect(halvingsFor(child, FOUR_K)).toBe(0);
});
