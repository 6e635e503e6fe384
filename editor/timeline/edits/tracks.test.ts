/*
 * Checks removing and adding tracks through the names left in the project, the last toast and the
 * number of undo steps.
 */
import { expect, test, vi } from 'vitest';
import { film } from '../../../tests/films/film';
import { U } from '../../base/u';
import { S } from '../../model/s';
import { addTrack, removeEmptyTracks } from './tracks';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const told = (): string => toast.mock.lastCall?.[0] ?? '';
const names = (): string[] => S.project.tracks.map(({ name }) => name);

test('of the empty tracks one for pictures and one for sound stay', () => {
  // Four tracks are empty. The video track with a clip frees the other one, but one empty audio
  // track stays, so three go.
  film('text', 'video 0-1', 'video', 'audio', 'audio');
  removeEmptyTracks();
  expect(names()).toEqual(['Video 1', 'Audio 1']);
  expect(told()).toBe('🚮 Removed 3 empty tracks (one video and one audio track always stay)');
  // With nothing to remove the call returns before it opens an edit, so the undo count stays at 1.
  removeEmptyTracks();
  expect([told(), S._undo.length]).toEqual(['No empty tracks to remove', 1]);
});

test('new tracks are numbered and stand at the top of their kind', () => {
  film('text', 'video', 'audio');
  for (const type of ['video', 'video', 'audio', 'text'] as const) addTrack(type);
  expect(names()).toEqual(['Text 2', 'Text 1', 'Video 3', 'Video 2', 'Video 1', 'Audio 1', 'Audio 2']);
});
