import { expect, test, vi } from 'vitest';
import { film, selectClips, written } from '../../../tests/films/film';
import { U } from '../../base/u';
import { S } from '../../model/s';
import { detachAudio } from './detach';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const told = (): string => toast.mock.lastCall?.[0] ?? '';
const names = (): string[] => S.project.tracks.map(({ name }) => name);

test('what a muted track kept out of the film is not heard by itself either', () => {
  const { A, B } = film('video 0-5 5-9', 'audio');
  S.project.tracks[0].muted = true;
  selectClips(A, B);
  detachAudio();
  expect(written()).toEqual(['video 0-5 5-9', 'audio', 'audio 0-5 5-9']);
  expect(S.project.tracks.map(({ muted }) => muted)).toEqual([true, false, true]);
});

test('detached sound goes where it is free, else to a new track', () => {
  const { A, B } = film('video 0-5', 'video 3-9', 'audio 9-12');
  selectClips(A, B);
  detachAudio();
  expect(written()).toEqual(['video 0-5', 'video 3-9', 'audio 0-5 9-12', 'audio 3-9']);
  expect(names().at(-1)).toBe('Audio 2');
  expect([A, B].map(({ detached }) => detached)).toEqual([true, true]);
  expect(S.selectedClips().map(({ clip }) => [clip.audioOnly, clip.detached])).toEqual([
    [true, false],
    [true, false],
  ]);
  selectClips(A);
  detachAudio();
  expect([told(), S._undo.length]).toEqual(['Select a video clip with audio', 1]);
});
