import { beforeEach, expect, test, vi } from 'vitest';
import { film, selectClips, selected, written } from '../../../tests/films/film';
import { U } from '../../base/u';
import { ColorGrade } from '../../image/grading/color-grade';
import { S } from '../../model/s';
import { state } from '../state';
import { copySelected, cutSelected, duplicateSelected, pasteAtPlayhead } from './clipboard';
import { deleteSelected } from './commands';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const told = (): string => toast.mock.lastCall?.[0] ?? '';

beforeEach(() => {
  toast.mockClear();
  state._clipboard = [];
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
  expect(written()).toEqual([
    'text 2-3',
    'text 5-6 22-23 23-24',
    'video 3-5 20-22 22-24',
    'video 0-2',
    'audio',
  ]);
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

test('a film, its sound and a title stay in step, and the notice says where they went', () => {
  const { A, C, E } = film('text 1-3 9-13', 'video 0-5 5-13', 'audio 0-5');
  A.follow = C.id;
  selectClips(C, E, A);
  copySelected();
  S.playhead = 8;
  pasteAtPlayhead();
  expect(written()).toEqual(['text 1-3 9-13 14-16', 'video 0-5 5-13 13-18', 'audio 0-5 13-18']);
  expect(told()).toBe('📋 Pasted at 0:13 — another clip was in the way before that');
  const [film2, , title] = S.selectedClips().map(({ clip }) => clip);
  expect(title.follow).toBe(film2.id);
});

test('copies lie above each other as before, and never on the tracks of logo and background', () => {
  const copied = ['text 0-4', 'text 1-3', 'video 0-4', 'audio'];
  const { A, B, C } = film(...copied);
  selectClips(A, B, C);
  copySelected();
  // The lower title's track is the only one that takes it.
  S.project.tracks[0].locked = true;
  S.playhead = 10;
  pasteAtPlayhead();
  expect(written()).toEqual(['text 0-4', 'text 10-14', 'text 1-3 11-13', 'video 0-4 10-14', 'audio']);

  film('text', 'video', 'video', 'video', 'audio');
  Object.assign(S.project.tracks[1], { role: 'logo' });
  Object.assign(S.project.tracks[3], { role: 'bg' });
  pasteAtPlayhead();
  expect(written()).toEqual(['text 0-4', 'text 1-3', 'video', 'video 0-4', 'video', 'audio']);
});

test('in another project copies cover each other as before, whichever was selected first', () => {
  const { A, B, C, D } = film('text 0-2', 'text 0-6', 'text 4-8 9-10');
  selectClips(C, D, B, A);
  copySelected();
  film('text');
  pasteAtPlayhead();
  expect(written().slice(0, 3)).toEqual(['text 0-2 9-10', 'text 0-6', 'text 4-8']);
});

test('clips whose tracks take nothing get new ones, in their order', () => {
  const { A, B, C, D } = film('text 0-1', 'video 0-2', 'video 1-3', 'audio 0-2');
  selectClips(A, B, C, D);
  copySelected();
  film('text', 'video', 'audio');
  const [text, video, audio] = S.project.tracks;
  text.locked = video.hidden = audio.muted = true;
  pasteAtPlayhead();
  expect(written()).toEqual(['text 0-1', 'text', 'video 0-2', 'video 1-3', 'video', 'audio', 'audio 0-2']);
});

test('clips whose file the project lacks are named, and leave no undo step when they are all', () => {
  const { A, B } = film('video 0-2', 'audio 0-2');
  // A compound clip would be empty without its film.
  Object.assign(B, { type: 'compound', mediaId: null, children: [S.makeClip(S.mediaById('audio')!, 0, 2)] });
  selectClips(A, B);
  copySelected();
  S.media = S.media.filter(({ id }) => id !== 'audio');
  pasteAtPlayhead();
  expect(told()).toBe(
    "📋 Pasted at the playhead ✔\nNot pasted, because their files aren't in this project: 1",
  );
  S.media = [];
  expect([pasteAtPlayhead(), S._undo.length]).toEqual([false, 1]);
  expect(told()).toMatch(/^Not pasted.* 2$/);
});

test('pictures that a pasted widget has left behind are told', () => {
  const { A } = film('text 0-2');
  S.mediaUsers.push(({ type }) => (type === 'text' ? ['image'] : []));
  selectClips(A);
  copySelected();
  pasteAtPlayhead();
  expect(told()).toBe('📋 Pasted at the playhead ✔');
  S.media = [];
  pasteAtPlayhead();
  expect(told()).toMatch(/ ✔\nNot pasted.* 1$/);
  S.mediaUsers.length = 0;
});

test('colour tables come along into another project, for clips inside compound clips too', () => {
  const { A } = film('text 0-2');
  const inside = S.makeClip(null, 0, 2);
  A.children = [inside];
  A.grade.lutId = inside.grade.lutId = ColorGrade.addLut({ size: 2, data: 'AAAA', name: 'warm' });
  selectClips(A);
  copySelected();
  film('text');
  pasteAtPlayhead();
  const [{ clip }] = S.selectedClips();
  expect(S.project.luts).toMatchObject([{ id: clip.grade.lutId, name: 'warm' }]);
  expect(clip.children![0].grade.lutId).toBe(clip.grade.lutId);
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
  [
    'a group',
    ['text 1-3', 'video 0-5 5-9', 'audio'],
    { groupId: 'g' },
    ['text 1-3 6-8', 'video 0-5 5-10 10-14', 'audio'],
  ],
  [
    'clips of no group',
    ['text 1-3', 'video 0-5 5-9', 'audio'],
    {},
    ['text 1-3 3-5', 'video 0-5 5-10 10-14', 'audio'],
  ],
])('duplicates of %s', (_what, before, shared, after) => {
  const { A, B } = film(...before);
  Object.assign(A, shared);
  Object.assign(B, shared);
  selectClips(A, B);
  duplicateSelected();
  expect(written()).toEqual(after);
});

test('duplicated at once, each shot keeps its own sound', () => {
  const { A, B, C, D } = film('video 0-4 4-6', 'audio 1-4 4-6');
  for (const video of [A, B]) video.detached = true;
  for (const sound of [C, D]) Object.assign(sound, { mediaId: 'video', audioOnly: true });
  [C.in, B.in, D.in] = [1, 4, 4];
  selectClips(A, B, C, D);
  duplicateSelected();
  expect(written()).toEqual(['video 0-4 4-8 8-10 10-12', 'audio 1-4 5-8 8-10 10-12']);
});
