import { expect, test, vi } from 'vitest';
import { film, selectClips, written } from '../../../tests/films/film';
import { U } from '../../base/u';
import { S } from '../../model/s';
import { moveLayer } from './layers';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const told = (): string => toast.mock.lastCall?.[0] ?? '';

test.each<[what: string, rows: string[], letters: string, dir: -1 | 1, after: string[]]>([
  ['in front of the next', ['text 0-2', 'text 1-3', 'video'], 'B', -1, ['text 1-3', 'text 0-2', 'video']],
  ['behind the next', ['video', 'video 0-2', 'video 0-9'], 'A', 1, ['video', 'video 0-9', 'video 0-2']],
  ['in front of a title', ['text 0-3', 'video', 'video 0-9'], 'B', -1, ['video', 'video 0-9', 'text 0-3']],
  ['behind it again', ['video', 'video 0-9', 'text 0-3'], 'A', 1, ['text 0-3', 'video', 'video 0-9']],
  ['out of the film', ['text 1-2', 'video 0-1 1-2 2-3'], 'C', -1, ['video 1-2', 'text 1-2', 'video 0-1 2-3']],
  [
    'back into the film',
    ['video 1-2', 'text 0-2', 'video 0-1 2-3'],
    'A',
    1,
    ['text 0-2', 'video 0-1 1-2 2-3'],
  ],
  [
    'with others, which no third one tears from it',
    ['text 0-5', 'text 4-5', 'text 0-3', 'text 0-5', 'video'],
    'DC',
    -1,
    ['text 0-3', 'text 0-5', 'text 0-5', 'text 4-5', 'video'],
  ],
])('a layer moves %s', (_what, rows, letters, dir, after) => {
  const clips = film(...rows, 'audio');
  selectClips(...Array.from(letters, (letter) => clips[letter]));
  moveLayer(dir);
  expect([written(), S._undo.length]).toEqual([[...after, 'audio'], 1]);
});

test('only pictures that are seen count, and neither the logo nor the background', () => {
  const rows = ['video 0-9', 'text 0-9', 'video 0-9', 'video 0-9', 'audio 0-9'];
  const clips = film(...rows);
  Object.assign(S.project.tracks[0], { role: 'logo' });
  Object.assign(S.project.tracks[1], { hidden: true });
  Object.assign(S.project.tracks[3], { role: 'bg' });
  const answer = (letter: string, dir: -1 | 1): string => {
    selectClips(clips[letter]);
    moveLayer(dir);
    return told();
  };
  expect([answer('C', -1), answer('C', 1), answer('B', 1), answer('E', 1)]).toEqual([
    '⬆ Already in front',
    '⬇ Already at the back',
    expect.stringMatching(/^Select a visual/),
    expect.stringMatching(/^Select a visual/),
  ]);
  expect([written(), S._undo.length]).toEqual([rows, 0]);
});

test('a layer gets a track of its own beside the logo’s, as silent as the one that it had', () => {
  const { B } = film('video', 'text 0-2', 'video 0-2 2-4', 'audio');
  const [logo, , main] = S.project.tracks;
  logo.role = 'logo';
  main.muted = true;
  selectClips(B);
  moveLayer(-1);
  expect(written()).toEqual(['video', 'video 0-2', 'text 0-2', 'video 2-4', 'audio']);
  expect(S.project.tracks.map(({ muted }) => muted)).toEqual([false, true, false, true, false]);
});
