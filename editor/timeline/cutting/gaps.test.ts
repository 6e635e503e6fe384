import { beforeEach, expect, test, vi } from 'vitest';
import { film, selectClips, written } from '../../../tests/films/film';
import { U } from '../../base/u';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import { removeGaps } from './gaps';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const told = (): string => toast.mock.lastCall?.[0] ?? '';

beforeEach(() => void toast.mockClear());

test('who closes a gap under a censor that follows an object is told to track it again', () => {
  const { A } = film('text 0-20', 'video 0-5 7-20', 'audio');
  A.type = 'censor';
  removeGaps();
  expect(told()).not.toContain('track it again');
  S.undo();
  const censor = S.project.tracks[0].clips[0];
  censor.kf.x = [{ t: 0, v: 0 }];
  removeGaps();
  expect(written()).toEqual(['text 0-20', 'video 0-5 5-18', 'audio']);
  expect(told()).toMatch(/^🧹 Removed 1 gap .*\n.* track it again$/);
});

test.each([
  ['video 0-2 2.003-3 5-6', 'video 0-2 2-2.997 2.997-3.997', 'Removed 1 gap —'],
  ['video 1-2 2-3 3-4', 'video 0-1 1-2 2-3', 'Removed 1 gap —'],
  ['video 1-2 4-5', 'video 0-1 1-2', 'Removed 2 gaps —'],
  ['video 0-2 2.003-3', 'video 0-2 2-2.997', 'No gaps'],
  ['video 0-2 2-3', 'video 0-2 2-3', 'No gaps'],
])('the gaps of %s close', (before, after, notice) => {
  film('text 1-2', before, 'audio 1-2');
  S.project.tracks[0].locked = true;
  removeGaps(S.project.tracks[0]);
  expect(toast).not.toHaveBeenCalled();
  removeGaps(S.project.tracks[1]);
  expect(written()).toEqual(['text 1-2', after, 'audio 1-2']);
  expect(told()).toContain(notice);
  expect(S._undo).toHaveLength(before === after ? 0 : 1);
});

test.each<[what: string, before: string[], after: string[], notice: string]>([
  [
    'titles and sound stay in step with the film',
    ['text 3-5 7-8', 'video 6.5-9', 'video 0-4 6-10 12-13 13.003-14', 'audio 0-20 20-22'],
    ['text 3-5 5-6', 'video 4.5-7', 'video 0-4 4-8 8-9 9-9.997', 'audio 0-20 20-22'],
    'Removed 2 gaps',
  ],
  [
    'without a gap in the film nothing moves',
    ['text 9-10', 'video 0-4', 'audio 6-7'],
    ['text 9-10', 'video 0-4', 'audio 6-7'],
    'No gaps',
  ],
  [
    'without a film each is packed',
    ['text 3-5', 'video', 'audio 6-7'],
    ['text 0-2', 'video', 'audio 0-1'],
    'Removed 2 gaps',
  ],
])('on all tracks: %s', (_what, before, after, notice) => {
  film(...before);
  removeGaps();
  expect(written()).toEqual(after);
  expect(told()).toContain(notice);
});

test('neither hidden pictures nor the background fill a gap of the film', () => {
  film('video 4-6', 'video 0-4 6-10', 'video 0-20', 'audio');
  S.project.tracks[0].hidden = true;
  S.project.tracks[2].role = 'bg';
  removeGaps();
  expect(written()).toEqual(['video 4-6', 'video 0-4 4-8', 'video 0-18', 'audio']);
});

test('background and logo get shorter with the film, and what happens in them comes earlier', () => {
  const { A } = film('video 2-20', 'video 0-4 6-20', 'video 0-5 5-20', 'audio');
  const [logo, , background] = S.project.tracks;
  logo.role = 'logo';
  background.role = 'bg';
  A.kf.x = [1, 10].map((t) => ({ t, v: 0 }));
  removeGaps();
  expect(written()).toEqual(['video 2-18', 'video 0-4 4-18', 'video 0-4 4-18', 'audio']);
  expect(KF.times(A)).toEqual([1, 8]);
});

test('the background of a deleted scene goes with the gap, a logo there stays, and other scenes keep theirs', () => {
  const { D } = film('video 0-4 7-20', 'video 0-4 4-7 7-20', 'video 5-6', 'audio');
  const [, background, logo] = S.project.tracks;
  background.role = 'bg';
  logo.role = 'logo';
  for (const clip of background.clips) clip.type = 'bg';
  selectClips(D);
  removeGaps();
  expect(written()).toEqual(['video 0-4 4-17', 'video 4-5', 'video 0-4 4-17', 'audio']);
  expect(S.selection).toEqual([]);
});

test('a gap stays where sound of the film is still heard, and the user is told', () => {
  const { A, C } = film('video 3-8 12-20', 'audio 0-8 12-20');
  A.groupId = C.groupId = 'g';
  removeGaps();
  expect(written()).toEqual(['video 3-8 8-16', 'audio 0-8 8-16']);
  expect(told()).toMatch(/^🧹 Removed 1 gap .*\nGaps left, .* 1$/);
});
