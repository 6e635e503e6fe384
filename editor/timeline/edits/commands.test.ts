import { beforeEach, expect, test, vi } from 'vitest';
import { film, written } from '../../../tests/films/film';
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { copySelected, cutSelected, duplicateSelected, pasteAtPlayhead } from './clipboard';
import { _deleteKf, deleteSelected, snapToPrevious } from './commands';
import { detachAudio } from './detach';
import { freezeFrame } from './freeze';
import { removeGaps } from './gaps';
import { moveLayer } from './layers';
import { splitAtPlayhead, trimToPlayhead } from './split';
import { state } from '../state';
import { addTrack, removeEmptyTracks } from './tracks';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const told = (): string => toast.mock.lastCall?.[0] ?? '';

const selectClips = (...clips: Clip[]): void => S.select(clips.map(({ id }) => id));
const selected = (): string[] =>
  S.selectedClips().map(({ clip }) => `${clip.start}-${clip.start + clip.duration}`);
const names = (): string[] => S.project.tracks.map(({ name }) => name);

beforeEach(() => {
  toast.mockClear();
  state._clipboard = [];
});

test('a split cuts film and sound under the playhead, not the title', () => {
  film('text 8-16', 'video 10-20', 'audio 10-20');
  S.playhead = 12;
  splitAtPlayhead();
  expect(written()).toEqual(['text 8-16', 'video 10-12 12-20', 'audio 10-12 12-20']);
  expect(selected()).toEqual(['12-20', '12-20']);
  expect([told(), S._undo.length]).toEqual(['Split 2 clips ✂', 1]);
});

test('a trim moves no other clip, and keeps the rest of the material in place', () => {
  const { A } = film('video 10-20 20-22', 'audio');
  Object.assign(A, { in: 5, speed: 2, kf: { x: [{ t: 5, v: 1 }] } });
  S.playhead = 12;
  trimToPlayhead('L');
  expect(A).toMatchObject({ in: 9, kf: { x: [{ t: 0 }, { t: 3, v: 1 }] } });
  S.playhead = 15;
  trimToPlayhead('R');
  expect(written()[0]).toBe('video 12-15 20-22');
  A.freeze = true;
  S.playhead = 13;
  trimToPlayhead('L');
  expect([A.start, A.in]).toEqual([13, 9]);
});

test('a frozen frame pushes the rest of its track, and looks as the clip did at that moment', () => {
  const { A, B } = film('video 2-10', 'video 2-10 10-14 20-25', 'audio 4-9');
  A.mediaId = 'image';
  Object.assign(B, { in: 1, transition: { type: 'dissolve', duration: 1 } });
  B.kf = {
    x: [
      { t: 0, v: 0, e: 'linear' },
      { t: 10, v: 100 },
    ],
    maskCx: [{ t: 0, v: 0.25 }],
  };
  S.playhead = 5;
  freezeFrame();
  expect(written()).toEqual(['video 2-10', 'video 2-5 5-7 7-12 12-16 22-27', 'audio 4-9']);
  const [, still, right] = S.project.tracks[1].clips;
  expect(S.selection).toEqual([still.id]);
  expect(still).toMatchObject({ freeze: true, in: 4, transform: { x: 30 }, mask: { cx: 0.25 }, kf: {} });
  expect(still.transition.type).toBe('none');
  expect(right).toMatchObject({ freeze: false, in: 4, transition: { type: 'dissolve' } });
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

test('copies keep their distances and tracks, and come with ids of their own', () => {
  const { A, B } = film('text 5-6', 'video 3-5', 'video', 'audio');
  Object.assign(B, { groupId: 'g', children: [S.makeClip(null, 0, 2)] });
  selectClips(B, A);
  copySelected();
  expect([told(), S._undo.length]).toEqual(['📋 Copied 2 clips — Ctrl+V pastes at the playhead', 0]);
  S.playhead = 20;
  expect(pasteAtPlayhead()).toBe(true);
  expect(selected()).toEqual(['20-22', '22-23']);
  const [{ clip }] = S.selectedClips();
  expect(clip.children![0].id).not.toBe(B.children![0].id);
  expect(clip.groupId).toBeUndefined();
  pasteAtPlayhead();
  expect(written()).toEqual(['text 5-6 22-23 23-24', 'video 3-5 20-22 22-24', 'video', 'audio']);

  S.project.tracks[0].locked = S.project.tracks[1].locked = true;
  S.playhead = 0;
  pasteAtPlayhead();
  expect(written()[2]).toBe('video 0-2');
  S.project.tracks[2].locked = true;
  const steps = S._undo.length;
  expect([pasteAtPlayhead(), S._undo.length]).toEqual([false, steps]);
});

test('copies that must go behind a clip stay in their order', () => {
  const { A, B, C } = film('video 0-8 8-14 14-18', 'audio');
  selectClips(C, A, B);
  copySelected();
  S.playhead = 1;
  pasteAtPlayhead();
  expect(selected()).toEqual(['8-16', '16-22', '22-26']);
  expect(written()[0]).toBe('video 0-8 8-16 16-22 22-26 26-32 32-36');
});

test('deleting and cutting leave locked tracks alone', () => {
  const { A, B, C } = film('text 0-1', 'video 0-2 2-4', 'audio');
  S.project.tracks[0].locked = true;
  selectClips(A, B);
  cutSelected();
  expect([written()[0], written()[1], S.selection.length]).toEqual(['text 0-1', 'video 2-4', 0]);
  selectClips(C);
  deleteSelected();
  selectClips(A);
  cutSelected();
  expect([told(), S._undo.length]).toEqual(['Select clips to copy (Ctrl+C)', 2]);
  expect(state._clipboard.map(({ clip }) => clip.id)).toEqual([B.id]);
});

test('a duplicate follows its clip, and the rest makes room', () => {
  const { A } = film('video 0-4 4-6', 'audio');
  selectClips(A);
  duplicateSelected();
  expect([written()[0], selected()]).toEqual(['video 0-4 4-8 8-10', ['4-8']]);
});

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

test('of the empty tracks one for pictures and one for sound stay', () => {
  film('text', 'video 0-1', 'video', 'audio', 'audio');
  removeEmptyTracks();
  expect(names()).toEqual(['Video 1', 'Audio 1']);
  expect(told()).toBe('🚮 Removed 3 empty tracks (one video and one audio track always stay)');
  removeEmptyTracks();
  expect([told(), S._undo.length]).toEqual(['No empty tracks to remove', 1]);
});

test('new tracks are numbered and stand at the top of their kind', () => {
  film('text', 'video', 'audio');
  for (const type of ['video', 'video', 'audio', 'text'] as const) addTrack(type);
  expect(names()).toEqual(['Text 2', 'Text 1', 'Video 3', 'Video 2', 'Video 1', 'Audio 1', 'Audio 2']);
});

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
