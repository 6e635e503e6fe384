import { beforeEach, expect, test, vi } from 'vitest';
import { film, written } from '../../../tests/films/film';
import { zx } from '../../base/bridge';
import { onRedraw, redraw } from '../../base/redraw';
import { settings } from '../../base/settings/settings';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import mediaPane from '../media/media-pane.html?raw';
import sfxPane from '../sounds/sfx-pane.html?raw';
import { get, KEY, _load } from './folder-store';
import { add as addPicked, UserFolders } from './user-folders';

/** The files in each folder on the disk. */
let disk: Record<string, string[]>;

vi.spyOn(zx, 'listDir').mockImplementation(async ({ dirPath, exts }) => ({
  files: (disk[dirPath] ?? [])
    .map((name) => ({ path: `${dirPath}/${name}`, name, ext: name.split('.').at(-1)!, rel: name }))
    .filter(({ ext }) => exts!.includes(ext)),
  truncated: false,
  exists: dirPath in disk,
}));
vi.spyOn(zx, 'fileExists').mockImplementation(async (path) => {
  const [, folder, name] = path.split('/');
  return disk[`/${folder}`].includes(name);
});
vi.spyOn(zx, 'isClosed').mockResolvedValue(false);
const pickFolder = vi.spyOn(zx, 'pickFolder');
const on = vi.spyOn(zx, 'on');
const importPath = vi.spyOn(Media, 'importPath');

const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
const texts = (selector: string) => all(selector).map(({ textContent }) => textContent);
const click = (selector: string) => all(selector)[0].click();
const notice = () => document.getElementById('toast')!.textContent;

beforeEach(() => {
  document.body.innerHTML = `${mediaPane}${sfxPane}<div id="toast"></div>`;
  settings.removeItem(KEY);
  UserFolders._cache.clear();
  UserFolders._sfxFilter = '';
  film('video', 'audio 0-5');
  S.media = [];
  disk = { '/s': ['boom.wav', 'notes.txt'], '/m': ['a.mp4', 'b.png', 'disc.vob'] };
  importPath.mockReset().mockImplementation(async (path) => {
    const item = { id: path, path, name: path, type: 'audio', duration: 3 } as MediaItem;
    S.media.push(item);
    redraw('library');
    return item;
  });
  onRedraw('library', () => UserFolders.render('media'));
  UserFolders.init();
});

async function add(kind: 'sfx' | 'media', dir: string | null): Promise<void> {
  pickFolder.mockResolvedValueOnce(dir);
  await addPicked(kind);
}

test('a folder is there again when its drive is, while that of another does not answer', async () => {
  const { '/m': files, ...rest } = disk;
  disk = rest;
  for (const dir of ['/nas', '/m']) await add('media', dir);
  expect(texts('#userDirsMedia .num')).toEqual(['⚠ folder not found', '⚠ folder not found']);
  disk['/m'] = files;
  vi.mocked(zx.listDir).mockImplementationOnce(() => new Promise(() => {}));
  const [, drivesChanged] = on.mock.lastCall!;
  (drivesChanged as () => void)();
  await vi.waitFor(() => expect(texts('#userDirsMedia .row-name')).toEqual(['nas', 'm', 'a.mp4', 'b.png']));
});

test('a folder is remembered once, read again on demand and forgotten', async () => {
  await add('media', null);
  expect(get('media')).toEqual([]);
  await add('media', '/m');
  await add('media', '/m');
  expect(notice()).toBe('📁 Added folder (2 files): /m');
  expect(_load()).toEqual({ sfx: [], media: ['/m'] });
  expect(texts('#userDirsMedia .row-name')).toEqual(['m', 'a.mp4', 'b.png']);

  delete disk['/m'];
  click('#userDirsMedia .icon-btn');
  await vi.waitFor(() => expect(texts('#userDirsMedia .num')).toEqual(['⚠ folder not found']));
  expect(texts('#userDirsMedia .file-row')).toEqual([]);
  all('#userDirsMedia .icon-btn')[1].click();
  expect(get('media')).toEqual([]);
  expect(texts('#cntFolders')).toEqual(['']);
});

test.each(['{', '"x"', '{"sfx":"/s","media":["/m",3]}'])('damaged settings %s do no harm', (stored) => {
  settings.setItem(KEY, stored);
  expect(get('sfx')).toEqual([]);
  expect(get('media')).toEqual(stored.includes('/m') ? ['/m'] : []);
});

test('long lists are cut and counted; the search of the library narrows the folders too', async () => {
  disk['/m'] = Array.from({ length: 450 }, (_, i) => `${i}.png`);
  await add('media', '/m');
  expect(texts('#cntFolders')).toEqual(['(450)']);
  expect(all('#userDirsMedia .file-row')).toHaveLength(300);
  expect(texts('#userDirsMedia .hint')).toEqual(['…and 150 more — narrow your search.']);
  (document.getElementById('mediaSearch') as HTMLInputElement).value = '44.PNG';
  UserFolders.render('media');
  expect(texts('#cntFolders')).toEqual(['(5 of 450)']);
});

test('a click brings a file into the library, a double click onto the timeline, on one and the same row', async () => {
  await add('media', '/m');
  const [row] = all('#userDirsMedia .file-row');
  row.click();
  await vi.waitFor(() => expect(notice()).toBe('＋ Added to library: a.mp4'));
  expect(all('#userDirsMedia .file-row.known')).toEqual([row]);
  row.click();
  await vi.waitFor(() => expect(notice()).toBe('This file is already in the library ✓'));
  row.dispatchEvent(new MouseEvent('dblclick'));
  await vi.waitFor(() => expect(written()).toEqual(['video', 'audio 0-5', 'audio 0-3']));
  expect(importPath).toHaveBeenCalledOnce();

  S.media[0].missing = true;
  row.click();
  await vi.waitFor(() => expect(importPath).toHaveBeenCalledTimes(2));
});

test('whoever clicks a file on a silent drive reads at once what is waited for', async () => {
  await add('media', '/m');
  vi.mocked(zx.isClosed).mockRejectedValueOnce(new Error('ETIMEDOUT'));
  let answer = (_isThere: boolean): void => {};
  vi.mocked(zx.fileExists).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  click('#userDirsMedia .file-row');
  await vi.waitFor(() => expect(notice()).toBe("The drive of “a.mp4” doesn't answer. Waiting…"));
  answer(true);
  await vi.waitFor(() => expect(S.media).toHaveLength(1));
});

test('a file that was renamed meanwhile is said to be gone, and the list has its new name', async () => {
  await add('media', '/m');
  disk['/m'] = ['b.png', 'new.mp4'];
  const [row] = all('#userDirsMedia .file-row');
  row.click();
  await vi.waitFor(() => expect(notice()).toBe('The file is empty or no longer there: a.mp4'));
  // The second click of a double click still hits the same row.
  expect(row.isConnected).toBe(true);
  await vi.waitFor(() => expect(texts('#userDirsMedia .row-name')).toEqual(['m', 'b.png', 'new.mp4']));
  expect(S.media).toEqual([]);
});

test('a sound goes to the playhead, on a track of its own where no other is free', async () => {
  await add('sfx', '/s');
  click('#userDirsSfx .file-row');
  await vi.waitFor(() => expect(notice()).toBe('🔊 Added: boom.wav (at the playhead)'));
  expect(written()).toEqual(['video', 'audio 0-5', 'audio 0-3']);
  expect(S.project.tracks.at(-1)!.name).toBe('SFX');
  S.undo();
  expect(written()).toEqual(['video', 'audio 0-5']);
  S.playhead = 5;
  click('#userDirsSfx .file-row');
  await vi.waitFor(() => expect(written()).toEqual(['video', 'audio 0-5 5-8']));

  S.media = [];
  disk['/s'] = [];
  click('#userDirsSfx .file-row');
  await vi.waitFor(() => expect(notice()).toBe('The file is empty or no longer there: boom.wav'));
  expect(S.media).toEqual([]);
});

test('what comes during an export goes into the library at once, and onto the timeline after it', async () => {
  await add('media', '/m');
  await add('sfx', '/s');
  const exporting = vi.spyOn(S, 'isExporting').mockReturnValue(true);
  all('#userDirsMedia .file-row')[0].dispatchEvent(new MouseEvent('dblclick'));
  click('#userDirsSfx .file-row');
  await vi.waitFor(() => expect(S.media).toHaveLength(2));
  await new Promise((later) => setTimeout(later));
  expect(written()).toEqual(['video', 'audio 0-5']);
  exporting.mockRestore();
  await vi.waitFor(() => expect(written()).toEqual(['video', 'audio 0-5', 'audio 0-3', 'audio 0-3']));
});

test('listening inserts nothing, and a second click ends it', async () => {
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  await add('sfx', '/s');
  const button = '#userDirsSfx .file-row .icon-btn';
  click(button);
  expect(UserFolders._previewPath).toBe('/s/boom.wav');
  expect(all(`${button}.playing`)).toHaveLength(1);
  click(button);
  expect(UserFolders._previewEl).toBeNull();
  expect(all(`${button}.playing`)).toEqual([]);
  expect(importPath).not.toHaveBeenCalled();
});
