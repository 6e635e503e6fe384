import { beforeEach, expect, test, vi } from 'vitest';
import { settings } from '../base/settings/settings';
import { DEFAULTS_KEY, loadDefaults } from './defaults';
import { S } from './s';

const store = vi.hoisted(() => new Map<string, string>());
vi.mock('../base/settings/settings', () => ({
  settings: {
    getItem: (key: string) => store.get(key) ?? null,
    setItem: (key: string, value: string) => store.set(key, value),
  },
}));
beforeEach(() => {
  store.clear();
  S._listeners = {};
  S.newProject();
});

const names = (): string[] => S.project.tracks.map((track) => track.name);

test('a new project starts from nothing, whatever was open', () => {
  S.edit(() => (S.project.name = 'Trip'));
  S.undo();
  S.beginGesture();
  S.select([S.project.tracks[0].id]);
  Object.assign(S, { media: [{}], playhead: 7, projectPath: '/a.ludra' });
  const raised: string[] = [];
  for (const name of ['project', 'change', 'selection'] as const) S.on(name, () => raised.push(name));
  S.newProject();
  expect(names()).toEqual(['Text 1', 'Video 2', 'Video 1', 'Audio 1', 'Audio 2']);
  expect(S).toMatchObject({ media: [], selection: [], playhead: 0, projectPath: null });
  expect(S.isDirty()).toBe(false);
  expect(raised).toEqual(['project', 'change']);
  S.endGesture();
  expect([S._undo, S._redo]).toEqual([[], []]);
  expect(names()).toEqual(['Text 1', 'Video 2', 'Video 1', 'Audio 1', 'Audio 2']);
});

test('new projects take the stored frame as far as it is sound', () => {
  settings.setItem(DEFAULTS_KEY, '{"ratio":"21:9","fps":"60","res":480}');
  expect(loadDefaults()).toEqual({ ratio: '16:9', fps: 60, res: 2160 });
  settings.setItem(DEFAULTS_KEY, '{"ratio":');
  expect(loadDefaults()).toEqual({ ratio: '16:9', fps: 30, res: 2160 });
  S.saveDefaults('9:16', 25, 1080);
  S.newProject();
  expect(S.project).toMatchObject({ ratio: '9:16', fps: 25, res: 1080 });
  expect(S.canvasSize()).toEqual({ w: 1080, h: 1920 });
});

test('the frame of an old or odd project still has a size', () => {
  S.project.ratio = '2:1';
  delete S.project.res;
  expect(S.canvasSize()).toEqual({ w: 1920, h: 1080 });
  expect(S.projectRes()).toBe(2160);
  Object.assign(S.project, { res: '1080' });
  expect(S.projectRes()).toBe(1080);
});
