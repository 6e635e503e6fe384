import { expect, test, vi } from 'vitest';
import { film, selectClips, written } from '../../../tests/films/film';
import { U } from '../../base/u';
import { S } from '../../model/s';
import { moveLayer } from './layers';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const told = (): string => toast.mock.lastCall?.[0] ?? '';

test.each<[what: string, rows: string[], letters: string, dir: -1 | 1, after: string[]]>([
  ['to a new track', ['text 0-1', 'video', 'audio'], 'A', -1, ['text 0-1', 'text', 'video', 'audio']],
  ['below the film', ['video 0-1', 'audio'], 'A', 1, ['video', 'video 0-1', 'audio']],
  [
    'past a busy track',
    ['video', 'video 0-3', 'video 1-2', 'audio'],
    'B',
    -1,
    ['video 1-2', 'video 0-3', 'video', 'audio'],
  ],
  [
    'beside others',
    ['video 0-1 2-3', 'video 1-2', 'audio'],
    'C',
    -1,
    ['video 0-1 1-2 2-3', 'video', 'audio'],
  ],
  [
    'together',
    ['video', 'video 0-2', 'video 1-3', 'audio'],
    'BA',
    -1,
    ['video 0-2', 'video 1-3', 'video', 'audio'],
  ],
])('a layer moves %s', (_what, rows, letters, dir, after) => {
  const clips = film(...rows);
  selectClips(...Array.from(letters, (letter) => clips[letter]));
  moveLayer(dir);
  expect([written(), S._undo.length]).toEqual([after, 1]);
});

test('a layer never lands on the tracks of background and logo, and sound has no layers', () => {
  const { A, B } = film('video', 'video 0-1', 'video', 'audio 0-1');
  Object.assign(S.project.tracks[0], { role: 'logo' });
  Object.assign(S.project.tracks[2], { role: 'bg' });
  selectClips(A, B);
  moveLayer(1);
  expect(written()).toEqual(['video', 'video', 'video 0-1', 'video', 'audio 0-1']);
  selectClips(B);
  moveLayer(1);
  expect([told(), S._undo.length]).toEqual([expect.stringMatching(/^Select a visual/), 1]);
});
