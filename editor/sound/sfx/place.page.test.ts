/*
 * Places effects on small timelines and reads back tracks, library and undo steps. Temporary
 * files, the check that they exist and the import are mocked, while rendering and the editing of
 * the project run for real. Each test begins with `film`, which sets up a new project, and
 * `written` gives its tracks as text to compare.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { film, written } from '../../../tests/films/film';
import { zx } from '../../base/bridge';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { SFX } from './sfx';

const writeTemp = vi.spyOn(zx, 'writeTemp');
const fileExists = vi.spyOn(zx, 'fileExists');
// Gives every item 2 seconds, whatever the effect's own length, so the clips expected below are 2
// long. The path serves as id, which keeps items apart; the caller adds `sfxId` afterwards.
vi.spyOn(Media, 'importPath').mockImplementation(async (path) => {
  const item = { id: path, path, type: 'audio', duration: 2 } as MediaItem;
  S.media.push(item);
  return item;
});

const effects = () => S.media.filter(({ sfxId }) => sfxId);

// Numbers the files from 1 again in each test, so a path tells how many were written before it.
beforeEach(() => {
  let files = 0;
  writeTemp.mockReset().mockImplementation(async () => `/tmp/${++files}.wav`);
  fileExists.mockReset().mockResolvedValue(true);
});

test('an effect comes into the library once, and again to its file when that was cleaned away', async () => {
  film('audio');
  const click = SFX.byId('click')!;
  // The second call starts before the first has an item in the library, and must join its running
  // import.
  const [first, second] = await Promise.all([SFX.itemOf(click), SFX.itemOf(click)]);
  expect([first, await SFX.itemOf(click), effects().length]).toEqual([second, second, 1]);
  fileExists.mockResolvedValue(false);
  // The same object gets the second file, so clips that refer to it keep their item.
  expect(await SFX.itemOf(click)).toBe(first);
  expect([effects().length, first!.path]).toEqual([1, '/tmp/2.wav']);
});

test('an effect that could not be opened is made again, also beside one of a later version', async () => {
  film('audio');
  // The unknown effect comes first and must be passed over: the first file written goes to
  // 'click'.
  S.media = ['from-a-later-version', 'click'].map(
    (sfxId) => ({ id: sfxId, path: '/gone.wav', sfxId, missing: true }) as MediaItem,
  );
  fileExists.mockResolvedValue(false);
  const item = await SFX.itemOf(SFX.byId('click')!);
  expect(item).toMatchObject({ id: 'click', path: '/tmp/1.wav', missing: false });
});

test('several effects are placed in one step, each beside those before it', async () => {
  film('video 0-9', 'audio 4-6', 'audio 0-1');
  S.project.tracks[2].name = 'my sfx';
  // At 1 the named track is free. At 2 it is taken until 3, so the other gets 2-4. 'constructor'
  // is no effect, and −0.5 becomes 0.
  const clips = await SFX.placeAt([
    { id: 'beep', time: 1 },
    { id: 'beepGo', time: 2 },
    { id: 'constructor', time: 3 },
    { id: 'beep', time: -0.5 },
    { id: 'beep', time: 3 },
  ]);
  // The track of that name comes first, then any other.
  expect(written()).toEqual(['video 0-9', 'audio 0-2 2-4 4-6', 'audio 0-1 1-3 3-5']);
  // The answer keeps the order of the list, not of time; the three beeps share one item.
  expect([clips.map(({ start }) => start), effects().length, S.selection]).toEqual([[1, 2, 0, 3], 2, []]);
  S.undo();
  expect(written()).toEqual(['video 0-9', 'audio 4-6', 'audio 0-1']);
});

test('where a sound was dropped comes first; without a free track it gets one of its own', async () => {
  film('video', 'audio 0-5', 'audio', 'audio');
  const [, , locked, free] = S.project.tracks;
  locked.locked = true;
  const item = S.mediaById('audio')!;
  SFX._place(item, 2, { time: 5, trackId: free.id });
  SFX._place(item, 2, { time: 5, trackId: locked.id });
  S.playhead = 4;
  // Without a spot it goes to the playhead: 4-6 overlaps a clip on both unlocked tracks, so a new
  // one is made.
  SFX._place(item, 2);
  expect(written()).toEqual(['video', 'audio 0-5 5-7', 'audio', 'audio 5-7', 'audio 4-6']);
  expect(S.project.tracks[4].name).toBe('SFX');
});

test('an effect that can not be made changes nothing, and neither does one for a project that was closed', async () => {
  film('audio');
  // The first effect succeeds and the second fails, so neither may reach the timeline.
  writeTemp.mockResolvedValueOnce('/tmp/beep.wav').mockRejectedValueOnce(new Error('The disk is full'));
  const list = ['beep', 'ding'].map((id) => ({ id, time: 0 }));
  await expect(SFX.placeAt(list)).rejects.toThrow('The disk is full');
  expect([written(), S._undo]).toEqual([['audio'], []]);
  const placing = SFX.placeAt(list);
  // Opens another project while the effects are still being made.
  film('audio');
  expect([await placing, written(), S._undo]).toEqual([[], ['audio'], []]);
});
