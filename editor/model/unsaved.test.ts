/*
 * Checks what counts as an unsaved change: clips and library entries do; the playhead, the
 * project's path, the selection and thumbnails don't.
 */
import { beforeEach, expect, test } from 'vitest';
import { S } from './s';
import type { MediaItem } from './types';

beforeEach(() => {
  S._listeners = {};
  S.newProject();
});

test('only content makes a project changed, and undo makes it unchanged again', () => {
  Object.assign(S, { playhead: 3, projectPath: '/a.ludra', selection: ['x'] });
  expect(S.isDirty()).toBe(false);
  S.edit(() => S.project.tracks[1].clips.push(S.makeClip(null, 0, 4)));
  expect(S.isDirty()).toBe(true);
  S.undo();
  expect(S.isDirty()).toBe(false);
  S.media.push({ id: 'm', path: '/a.mp4', thumb: null } as MediaItem);
  expect(S.isDirty()).toBe(true);
  S.markSaved();
  // `contentSig` doesn't read `thumb`, so the signature stored by `markSaved` still fits.
  S.media[0].thumb = 'data:…';
  expect(S.isDirty()).toBe(false);
});
