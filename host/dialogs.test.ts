import { expect, test, vi } from 'vitest';
import type { FileDialogs } from '../desktop/types';
import { openMedia, pickFolder, saveFile } from './dialogs';
import { state } from './state';

test('dialogs speak the language of the editor and offer the right files', async () => {
  const dialogs = {
    open: vi.fn<FileDialogs['open']>(async () => ['/a.mp4', '/b.wav']),
    save: vi.fn<FileDialogs['save']>(async () => null),
    folder: vi.fn<FileDialogs['folder']>(async () => '/films'),
  };
  // The language is set after the import of the dialogs, so the English titles below also show
  // that texts are looked up at each call.
  Object.assign(state, { dialogs, currentLang: 'en' });

  expect(await openMedia()).toEqual(['/a.mp4', '/b.wav']);
  const { title, multiple, filters } = dialogs.open.mock.lastCall![0];
  expect([title, multiple]).toEqual(['Import media', true]);
  expect(filters.map((f) => `${f.name}: ${f.extensions.join(' ')}`)).toEqual([
    'Media: mp4 mov mkv avi webm m4v vob vro mpg mpeg mp3 wav aac ogg flac m4a jpg jpeg png webp gif bmp',
    'Video: mp4 mov mkv avi webm m4v vob vro mpg mpeg',
    'DVD movie (VIDEO_TS): vob vro mpg mpeg',
    'Audio: mp3 wav aac ogg flac m4a',
    'Images: jpg jpeg png webp gif bmp',
    'All files: *',
  ]);

  expect(await saveFile()).toBeNull();
  const all = [{ name: 'All files', extensions: ['*'] }];
  expect(dialogs.save).toHaveBeenLastCalledWith({ title: 'Save file', defaultName: '', filters: all });
  // A request that has all three options must arrive as it is, with no filter for all files added.
  const wish = { title: 'Export', defaultName: 'film.mp4', filters: [{ name: 'MP4', extensions: ['mp4'] }] };
  await saveFile(wish);
  expect(dialogs.save).toHaveBeenLastCalledWith(wish);

  expect(await pickFolder()).toBe('/films');
  expect(dialogs.folder).toHaveBeenLastCalledWith({ title: 'Choose folder' });
});
