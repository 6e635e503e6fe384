/*
 * Checks how a widget's sounds become clips on audio tracks, with a fake host, a fake toast and a
 * fake import. Adding a widget starts the fetch of its sounds without waiting for it, so the tests
 * poll until the clips appear. They then change the project before or during a fetch and compare
 * the tracks with what is expected. Plugins, film and messages are set up anew before each test,
 * because the tests alter them.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { film, written } from '../../../tests/films/film';
import { layer, param, widget } from '../../../tests/plugins/widget';
import { Media } from '../../media/media';
import { registerClipTimes } from '../../model/clips/clip-times';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { _splitClipAt } from '../../timeline/cutting/cut';
import { Plugins } from '../plugins';
import { add } from './add';
import { addSounds } from './sounds';
import { widgetTimes } from './times';

/**
 * Hoisted, since `vi.mock` is moved above the imports and its factory would otherwise meet a
 * constant that has no value yet.
 */
const host = vi.hoisted(() => ({ soundFile: vi.fn<(o: { rel: string }) => Promise<string | null>>() }));
vi.mock('../../base/bridge', () => ({ zx: { plugins: host } }));
const told = vi.hoisted(() => [] as string[]);
vi.mock('../../base/window/toast', () => ({ toast: (text: string) => void told.push(text) }));

const importPath = vi.spyOn(Media, 'importPath');

/** A widget of 4 s that sounds at its start and at each of its events. */
const def = widget({
  id: 'board',
  time: { dur: 4, in: 0, out: 0, mode: 'hold' },
  params: [param('hit', 'events', { default: [1, 9] }), param('title', 'text', { default: 'A' })],
  layers: [layer('t', 'text')],
  sounds: [
    { asset: 'assets/start.ogg', at: 'start', volume: 1 },
    { asset: 'assets/hit.ogg', at: 'event:hit', volume: 0.5 },
  ],
});

beforeAll(() => registerClipTimes(widgetTimes));

beforeEach(() => {
  film('text', 'video 0-10', 'audio 0-5');
  // Emptied in place: the mocked toast keeps pushing to this same array.
  told.length = 0;
  const manifest = { id: 'pl.x', version: '1.2.0' };
  const plugin = {
    klucz: 'k',
    zrodlo: 'dev',
    folder: 'mine',
    ok: true,
    wlaczony: true,
    manifest,
    widgets: { board: def },
  };
  Plugins.list = [plugin as never];
  Plugins._byKey = new Map([['k', plugin as never]]);
  host.soundFile.mockImplementation(async ({ rel }) => `/media/${rel}`);
  // The path serves as the id, which lets `sounds` recognise these clips by their `/media/`
  // prefix.
  importPath.mockImplementation(async (path) => {
    const item = { id: path, path, type: 'audio', duration: 2 } as MediaItem;
    S.media.push(item);
    return item;
  });
});

/**
 * Cuts off the 14 characters of `/media/assets/`, so a line reads like `SFX: hit.ogg 3 0.5`:
 * track, file, start, volume.
 */
const sounds = () =>
  S.project.tracks
    .flatMap(({ name, clips }) => clips.map((clip): [string, Clip] => [name, clip]))
    .filter(([, { mediaId }]) => mediaId?.startsWith('/media/'))
    .map(([name, { start, volume, mediaId }]) => `${name}: ${mediaId!.slice(14)} ${start} ${volume}`);

test('a new widget keeps where it came from and all its settings, and brings its sounds once', async () => {
  S.playhead = 2;
  const clip = add('k', 'board')!;
  expect(clip.pw).toEqual({
    plugin: 'pl.x',
    version: '1.2.0',
    widget: 'board',
    params: { hit: [1, 9], title: 'A' },
    dev: 'mine',
  });
  expect(written()[0]).toBe('text 2-6');
  // What sounds after the widget's end is left out; tracks that are taken get company.
  await vi.waitFor(() => expect(sounds()).toEqual(['SFX: start.ogg 2 1', 'SFX: hit.ogg 3 0.5']));
  await addSounds(clip.id);
  expect([sounds().length, told.at(-1)]).toEqual([2, '🔊 Sounds added: 0 (SFX track)']);
  // The sounds went in as an edit of their own, so one undo takes them out and leaves the widget.
  S.undo();
  expect([sounds(), S.findClip(clip.id) !== null]).toEqual([[], true]);
  // `constructor` is a name that every plain object inherits, so it must not pass for a widget.
  expect([add('k', 'constructor'), add('none', 'board')]).toEqual([null, null]);
});

test('a widget that is cut while its sounds are fetched brings those of both pieces, each once', async () => {
  S.playhead = 0;
  const clip = add('k', 'board')!;
  clip.pw!.params.hit = [1, 2, 3];
  // Cut at 2, exactly on an event: both pieces report that hit, and it may sound just once.
  S.edit(() => _splitClipAt(clip, S.findClip(clip.id)!.track, 2));
  await vi.waitFor(() =>
    expect(sounds().toSorted()).toEqual([
      ...[1, 2, 3].map((t) => `SFX: hit.ogg ${t} 0.5`),
      'SFX: start.ogg 0 1',
    ]),
  );
});

test('sounds of a widget that is gone meanwhile are left out, and so are those that can’t be had', async () => {
  const clip = add('k', 'board')!;
  await vi.waitFor(() => expect(sounds()).toHaveLength(2));
  for (const track of S.project.tracks) if (track.type === 'audio') track.clips = [];
  host.soundFile.mockImplementation(async ({ rel }) => (rel.includes('hit') ? null : `/media/${rel}`));
  await addSounds(clip.id);
  expect(sounds()).toHaveLength(1);
  // The first track holds the widget, so it vanishes while its files are being fetched.
  host.soundFile.mockImplementation(async () => {
    S.project.tracks[0].clips = [];
    return null;
  });
  await addSounds(clip.id);
  expect(sounds()).toHaveLength(1);
});

test('who clicks on a plugin that is being made is told when its installed copy is shown', async () => {
  const [mine] = Plugins.list;
  Plugins.list = [{ ...mine, klucz: 'installed', zrodlo: 'installed' }, mine];
  add('k', 'board');
  await vi.waitFor(() => expect(told.at(-1)).toMatch(/^The installed copy is shown/));
  expect(sounds()).toHaveLength(2);
});
