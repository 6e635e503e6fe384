import { beforeEach, expect, test, vi } from 'vitest';
import { settings } from '../base/settings/settings';
import { I18N } from '../i18n/i18n';
import { S } from './s';
import type { Lang } from '../../common/bridge';
import type { MediaItem } from './types';

const store = vi.hoisted(() => new Map<string, string>());
vi.mock('../base/settings/settings', () => ({
  settings: {
    getItem: (key: string) => store.get(key) ?? null,
    setItem: (key: string, value: string) => store.set(key, value),
  },
}));
beforeEach(() => {
  I18N.lang = 'en';
  store.clear();
  S._listeners = {};
  S.newProject();
});

const names = (): string[] => S.project.tracks.map((track) => track.name);

test('a new project starts from nothing, whatever was open', () => {
  S.beginChange();
  S.commitAfter();
  S.undo();
  S.beginChange();
  S.select([S.project.tracks[0].id]);
  Object.assign(S, { media: [{}], playhead: 7, projectPath: '/a.ludra' });
  const raised: string[] = [];
  for (const name of ['project', 'change', 'selection'] as const) S.on(name, () => raised.push(name));
  S.newProject();
  expect(names()).toEqual(['Text 1', 'Video 2', 'Video 1', 'Audio 1', 'Audio 2']);
  expect(S).toMatchObject({ media: [], selection: [], playhead: 0, projectPath: null });
  expect(S.isDirty()).toBe(false);
  expect(raised).toEqual(['project', 'change']);
  S.commitAfter();
  expect([S._undo, S._redo]).toEqual([[], []]);
  expect(names()).toEqual(['Text 1', 'Video 2', 'Video 1', 'Audio 1', 'Audio 2']);
});

test('new projects take the stored frame as far as it is sound', () => {
  settings.setItem(S.DEFAULTS_KEY, '{"ratio":"21:9","fps":"60","res":480}');
  expect(S.loadDefaults()).toEqual({ ratio: '16:9', fps: 60, res: 2160 });
  settings.setItem(S.DEFAULTS_KEY, '{"ratio":');
  expect(S.loadDefaults()).toEqual({ ratio: '16:9', fps: 30, res: 2160 });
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

test.each<[Lang, string[], string[]]>([
  ['en', ['Tekst 3', 'Texto  4', 'Text 5'], ['Text 3', 'Text 4', 'Text 5']],
  ['es', ['Text 3'], ['Texto 3']],
  ['en', ['Tekst', 'Intro 1', 'Wideo 2', '7'], ['Tekst', 'Intro 1', 'Wideo 2', '7']],
])('in "%s" text tracks named %j become %j', (lang, before, after) => {
  S.project.tracks = before.map((name) => S.makeTrack('text', name));
  I18N.lang = lang;
  expect(S.retranslateTrackNames()).toBe(before.join() !== after.join());
  expect(names()).toEqual(after);
  I18N.lang = 'en';
});

test('overlay tracks are renamed with the language too', () => {
  S.project.tracks = [{ ...S.makeTrack('video', 'Nakładka 2'), role: 'overlay' }];
  S.retranslateTrackNames();
  expect(names()).toEqual(['Overlay 2']);
});

test('a new track has a name of its own, also after others were removed', () => {
  expect(S.nextTrack('video').name).toBe('Video 3');
  S.project.tracks = S.project.tracks.filter(({ name }) => name !== 'Video 1');
  expect(S.nextTrack('video').name).toBe('Video 3');
});

test('selecting more keeps the order, each clip once, and clips that are gone are passed over', () => {
  const track = S.project.tracks[1];
  track.clips = [0, 5, 10].map((start) => S.makeClip(null, start, 5));
  const [a, b, c] = track.clips.map((clip) => clip.id) as [string, string, string];
  let told = 0;
  S.on('selection', () => told++);
  S.select([b, c]);
  S.select([a, b, a], true);
  expect(S.selection).toEqual([b, c, a]);
  track.clips.shift();
  expect(S.selectedClips().map(({ clip }) => clip.id)).toEqual([b, c]);
  expect(S.selectedClips()[0].track).toBe(track);
  expect(S.selection).toEqual([b, c, a]);
  S.select([]);
  expect([S.selection, told]).toEqual([[], 3]);
});

test('clips inside compound clips are walked but not found as clips of a track', () => {
  const compound = S.makeClip(null, 2, 3);
  const child = S.makeClip({ id: 'm', type: 'video' }, 0, 60);
  compound.children = [child];
  const sound = S.project.tracks.at(-1)!;
  Object.assign(sound, { muted: true, clips: [compound] });
  expect([...S.everyClip()]).toEqual([compound, child]);
  expect(S.findClip(child.id)).toBeNull();
  expect(S.findClip(compound.id)).toEqual({ clip: compound, track: sound });
  expect(S.totalDuration()).toBe(5);
});

test('only content makes a project changed, and undo makes it unchanged again', () => {
  Object.assign(S, { playhead: 3, projectPath: '/a.ludra', selection: ['x'] });
  expect(S.isDirty()).toBe(false);
  S.beginChange();
  S.project.tracks[1].clips.push(S.makeClip(null, 0, 4));
  S.commitAfter();
  expect(S.isDirty()).toBe(true);
  S.undo();
  expect(S.isDirty()).toBe(false);
  S.media.push({ id: 'm', path: '/a.mp4', thumb: null } as MediaItem);
  expect(S.isDirty()).toBe(true);
  S.markSaved();
  S.media[0].thumb = 'data:…';
  expect(S.isDirty()).toBe(false);
});

test('a listener may take itself out while the event goes round', () => {
  const heard: number[] = [];
  const once = (): void => {
    heard.push(1);
    S._listeners.change = S._listeners.change!.filter((f) => f !== once);
  };
  S.on('change', once);
  S.on('change', () => heard.push(2));
  S.emit('change');
  S.emit('change');
  expect(heard).toEqual([1, 2, 2]);
});
