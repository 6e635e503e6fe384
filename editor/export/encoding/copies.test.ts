import { afterEach, beforeEach, expect, test } from 'vitest';
import { film } from '../../../tests/films/film';
import { S } from '../../model/s';
import { _kawalkiKopii, _kopiaKlipu, _videoMediaInRange } from './copies';
import { state } from '../state';

const video = () => Object.assign(S.mediaById('video')!, { path: '/films/video.mp4' });
beforeEach(() => Object.assign(state, { _zakres: { t0: 0, t1: Infinity } }));
afterEach(() => state._proxies.clear());

test('copies hold what the clips in the range show of each film', () => {
  const { A, B, C, D } = film('video 0-4 4-8 8-12 12-16', 'audio 0-20', 'video 0-20');
  S.project.tracks[2].hidden = true;
  Object.assign(A, { in: 10, speed: 2, transition: { type: 'fade', duration: 1 } });
  Object.assign(B, { in: 30, freeze: true });
  Object.assign(C, { reversed: true, reverse: { path: '/reversed.mp4', srcIn: 0, srcDur: 4 } });
  const child = { ...S.makeClip(video(), 3, 10), in: 40 };
  Object.assign(D, { type: 'compound', mediaId: null, in: 2, speed: 2, children: [child] });
  // A is still seen while the transition lasts, in what lies behind its end.
  expect(_videoMediaInRange(1, 14)).toMatchObject([
    {
      src: '/films/video.mp4',
      fps: 25,
      zakresy: [
        { a: 12, b: 20 },
        { a: 30, b: 30 },
        { a: 40, b: 43 },
      ],
    },
  ]);
  expect(_videoMediaInRange(4.5, 4.6)[0].zakresy[0].a).toBeCloseTo(19);
});

test('a clip plays the piece that holds all of it, or the source', () => {
  const { A, B, C, D } = film('video 0-10 10-14 14-18 18-20');
  Object.assign(A, { in: 12.5 });
  Object.assign(B, { in: 22 });
  Object.assign(C, { in: 56.05 });
  Object.assign(D, { in: 13, stabilized: true });
  state._proxies.set('video', [
    { a: 12, b: 23, path: '/1.mp4' },
    { a: 50, b: 60, path: '/2.mp4' },
  ]);
  const paths = () => [A, B, C, D].map((clip) => _kopiaKlipu(clip, video())?.path);
  expect(paths()).toEqual(['/1.mp4', undefined, '/2.mp4', undefined]);
  state._proxies.set('video', _kawalkiKopii('/whole.mp4')!);
  expect(paths()).toEqual(['/whole.mp4', '/whole.mp4', '/whole.mp4', undefined]);
  const empty = [
    { a: 3, b: 3, path: '/empty.mp4' },
    { a: 4, b: 9, path: '' },
  ];
  expect([null, [], empty].map(_kawalkiKopii)).toEqual([null, null, null]);
});
