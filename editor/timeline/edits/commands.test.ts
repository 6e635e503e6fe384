import { expect, test, vi } from 'vitest';
import { film, written } from '../../../tests/films/film';
import { U } from '../../base/u';
import { S } from '../../model/s';
import { _deleteKf, snapToPrevious } from './commands';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const told = (): string => toast.mock.lastCall?.[0] ?? '';

test.each([
  ['video 3-5 7-8', 'B', 'video 3-5 5-6', '🧲 Snapped to the previous clip'],
  ['video 3-5 7-8', 'A', 'video 0-2 7-8', '🧲 Snapped to the start of the timeline'],
  ['video 0-5 5-8', 'B', 'video 0-5 5-8', 'The clip is already touching the previous one'],
  ['video 0-5 5-8', 'A', 'video 0-5 5-8', 'The clip is already at the start of the timeline'],
])('%s: %s snaps back', (before, letter, after, notice) => {
  const clips = film(before, 'audio');
  snapToPrevious(clips[letter], S.project.tracks[0]);
  expect([written()[0], told(), S._undo.length]).toEqual([after, notice, before === after ? 0 : 1]);
});

test('the keys at one time go together', () => {
  const { A } = film('video 0-9', 'audio');
  A.kf = {
    x: [{ t: 2, v: 1 }],
    y: [
      { t: 2.01, v: 1 },
      { t: 4, v: 1 },
    ],
  };
  _deleteKf(A, 2);
  expect([A.kf, told()]).toEqual([{ y: [{ t: 4, v: 1 }] }, '◆ Removed keyframe (0:02)']);
  _deleteKf(A, 2);
  expect(toast).toHaveBeenLastCalledWith(expect.stringMatching(/^No keyframe here/), true);
  expect(S._undo).toHaveLength(1);
});
