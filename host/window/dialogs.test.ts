import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import type { FileDialogs } from '../../desktop/types';
import { openMedia, pickFolder, saveFile, saveThumb } from './dialogs';
import { state } from '../state';

test('dialogs speak the language of the editor and offer the right files', async () => {
  const dialogs = {
    open: vi.fn<FileDialogs['open']>(async () => ['/a.mp4', '/b.wav']),
    save: vi.fn<FileDialogs['save']>(async () => null),
    folder: vi.fn<FileDialogs['folder']>(async () => '/films'),
  };
  Object.assign(state, { dialogs, currentLang: 'en' });

  expect(await openMedia()).toEqual(['/a.mp4', '/b.wav']);
  const { title, multiple, filters } = dialogs.open.mock.lastCall![0];
  expect([title, multiple]).toEqual(['Import media', true]);
  expect(filters.map((f) => `${f.name}: ${f.extensions.join(' ')}`)).toEqual([
    'Media: mp4 mov mkv avi webm m4v vob vro mpg mpeg mp3 wav aac ogg flac m4a jpg jpeg png webp gif bmp svg',
    'Video: mp4 mov mkv avi webm m4v vob vro mpg mpeg',
    'DVD movie (VIDEO_TS): vob vro mpg mpeg',
    'Audio: mp3 wav aac ogg flac m4a',
    'Images: jpg jpeg png webp gif bmp svg',
    'All files: *',
  ]);

  expect(await saveFile()).toBeNull();
  const all = [{ name: 'All files', extensions: ['*'] }];
  expect(dialogs.save).toHaveBeenLastCalledWith({ title: 'Save file', defaultName: '', filters: all });
  const wish = { title: 'Export', defaultName: 'film.mp4', filters: [{ name: 'MP4', extensions: ['mp4'] }] };
  await saveFile(wish);
  expect(dialogs.save).toHaveBeenLastCalledWith(wish);

  expect(await pickFolder()).toBe('/films');
  expect(dialogs.folder).toHaveBeenLastCalledWith({ title: 'Choose folder' });
});

test('a thumbnail is written as it is, where the user says, but without a picture or over one of the project nothing is', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'tavelo-thumb-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const path = join(folder, 'film.png');
  writeFileSync(path, 'older');
  const save = vi.fn<FileDialogs['save']>(async () => path);
  Object.assign(state, { dialogs: { save }, currentLang: 'en' });

  const dataURL = `data:image/jpeg;base64,${Buffer.from('jpeg').toString('base64')}`;
  await expect(saveThumb({ dataURL: 'data:,', used: [] })).rejects.toThrow();
  await expect(saveThumb({ dataURL, used: ['/a.png', path.toUpperCase()] })).rejects.toThrow(
    'This file belongs',
  );
  expect(readFileSync(path, 'utf8')).toBe('older');
  expect(await saveThumb({ dataURL, defaultName: 'film.jpg', used: ['/a.png'] })).toBe(path);
  expect(readFileSync(path, 'utf8')).toBe('jpeg');
  expect(save.mock.lastCall![0]).toMatchObject({
    title: 'Save thumbnail',
    defaultName: 'film.jpg',
    filters: [{ name: 'JPG image' }, { name: 'PNG image' }],
  });

  save.mockResolvedValue(null);
  expect(await saveThumb({ dataURL, used: [] })).toBeNull();
  expect(save.mock.lastCall![0]).toMatchObject({
    defaultName: 'miniaturka.png',
    filters: [{ name: 'PNG image' }, { name: 'JPG image' }],
  });
});
