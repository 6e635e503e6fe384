import { beforeEach, expect, test, vi } from 'vitest';
import type { DirListing } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { showsError } from '../../base/window/toast';
import { Media } from '../../media/media';
import { initFileDrop } from './drops';
import { state } from '../state';

/** What lies at a path: a file, a drive that doesn't answer, or a folder with so many files; else nothing. */
let disk: Record<string, 'file' | 'silent' | number>;
const notices: string[] = [];

vi.spyOn(zx, 'pathOfFile').mockImplementation(async (file) =>
  file.type === 'virtual' ? '' : `/${file.name}`,
);
vi.spyOn(zx, 'fileExists').mockImplementation(async (path) => disk[path] === 'file');
vi.spyOn(zx, 'listDir').mockImplementation(async ({ dirPath }) => {
  const n = disk[dirPath];
  if (n === 'silent') throw new Error(`ETIMEDOUT: no answer, '${dirPath}'`);
  const files = Array.from({ length: Number(n) || 0 }, (_, i) => ({ path: `${dirPath}/${i}` }));
  return { files, truncated: files.length === 1500, exists: n !== undefined } as DirListing;
});
vi.spyOn(zx, 'isClosed').mockImplementation(async (path) => path === '/closed');
const importFiles = vi.spyOn(Media, 'importFiles');
const install = vi.spyOn(state, 'installFromPath');

document.body.innerHTML = '<div id="toast"></div><div id="mediaGrid"></div><input>';
initFileDrop();
new MutationObserver((changes) => {
  for (const { addedNodes } of changes) for (const { textContent } of addedNodes) notices.push(textContent!);
}).observe(document.getElementById('toast')!, { childList: true });

beforeEach(() => {
  notices.length = 0;
  importFiles.mockReset().mockImplementation(async (paths) => ({
    imported: paths.length,
    skipped: 0,
    errors: [],
  }));
  install.mockReset().mockResolvedValue(true);
});

function dropOn(target: Element, names: string[], texts: Record<string, string> = {}): DragEvent {
  const dataTransfer = new DataTransfer();
  for (const [type, text] of Object.entries(texts)) dataTransfer.setData(type, text);
  for (const name of names) dataTransfer.items.add(new File(['x'], name));
  const event = new DragEvent('drop', { dataTransfer, bubbles: true, cancelable: true });
  target.dispatchEvent(event);
  return event;
}

test.each([
  ['a file', { '/a.mp4': 'file' }, ['/a.mp4'], []],
  [
    'many files and a folder',
    { '/a.mp4': 'file', '/trip': 3 },
    ['/a.mp4', '/trip/0', '/trip/1', '/trip/2'],
    ['Importing 4 files — this will take a moment…', 'Imported files: 4'],
  ],
  [
    'a folder without media, and one that the user may not open',
    { '/notes': 0, '/closed': 0, '/a.mp4': 'file' },
    ['/a.mp4'],
    [
      'Folder “notes” has no video, audio or image files',
      'no access to the file: closed',
      'Imported: 1, skipped: 2\nFolder “notes” has no video, audio or image files\nno access to the file: closed',
    ],
  ],
  [
    'a drive that does not answer',
    { '/nas': 'silent', '/a.mp4': 'file' },
    ['/a.mp4'],
    ["The drive doesn't answer: nas", "Imported: 1, skipped: 1\nThe drive doesn't answer: nas"],
  ],
  [
    'an empty file',
    { '/empty.mp4': 0, '/a.mp4': 'file' },
    ['/a.mp4'],
    [
      'The file is empty or no longer there: empty.mp4',
      'Imported: 1, skipped: 1\nThe file is empty or no longer there: empty.mp4',
    ],
  ],
] as const)('dropping %s', async (_, dropped, imported, told) => {
  disk = dropped;
  dropOn(
    document.body,
    Object.keys(dropped).map((path) => path.slice(1)),
  );
  await vi.waitFor(() => expect(importFiles).toHaveBeenCalledWith(imported));
  await vi.waitFor(() => expect(notices).toEqual(told));
});

test('a file that is dropped while the library is out of sight is told', async () => {
  disk = { '/a.mp4': 'file' };
  const grid = document.getElementById('mediaGrid')!;
  grid.hidden = true;
  dropOn(document.body, ['a.mp4']);
  await vi.waitFor(() => expect(notices).toEqual(['Imported files: 1']));
  grid.hidden = false;
});

test('of a folder without end the first files come in, and the user knows', async () => {
  disk = { '/all': 1500 };
  dropOn(document.body, ['all']);
  await vi.waitFor(() =>
    expect(notices.at(-1)).toBe(
      'Imported files: 1500\nThat folder has a lot of files — importing the first 1500',
    ),
  );
});

test('plugin packages go to the plugins, one failing does not stop the rest', async () => {
  disk = { '/a.png': 'file' };
  install.mockRejectedValueOnce(new Error('broken'));
  dropOn(document.body, ['x.TVLPLUGIN', 'a.png', 'y.tvlplugin']);
  await vi.waitFor(() => expect(importFiles).toHaveBeenCalledWith(['/a.png']));
  expect(install.mock.calls).toEqual([['/x.TVLPLUGIN'], ['/y.tvlplugin']]);
});

test('a project file that comes alone is opened, a folder with such a name is searched', async () => {
  const open = vi.spyOn(state, 'openProjectPath').mockResolvedValue(undefined);
  disk = { '/Trip.LUDRA': 'file', '/old.ludra': 1, '/a.mp4': 'file' };
  dropOn(document.body, ['Trip.LUDRA']);
  await vi.waitFor(() => expect(open).toHaveBeenCalledWith('/Trip.LUDRA'));
  dropOn(document.body, ['old.ludra']);
  await vi.waitFor(() => expect(importFiles).toHaveBeenLastCalledWith(['/old.ludra/0']));
  dropOn(document.body, ['Trip.LUDRA', 'a.mp4']);
  await vi.waitFor(() => expect(importFiles).toHaveBeenLastCalledWith(['/Trip.LUDRA', '/a.mp4']));
  expect(open).toHaveBeenCalledOnce();
});

test('why a single file was refused stays readable; one that is there already is no error', async () => {
  disk = { '/a.txt': 'file' };
  const error = 'Unsupported format: a.txt';
  importFiles.mockResolvedValueOnce({ imported: 0, skipped: 1, errors: [error] });
  dropOn(document.body, ['a.txt']);
  await vi.waitFor(() => expect(notices).toEqual([error]));
  importFiles.mockResolvedValueOnce({ imported: 0, skipped: 1, errors: [] });
  dropOn(document.body, ['a.txt']);
  await vi.waitFor(() => expect(importFiles).toHaveBeenCalledTimes(2));
  expect(notices).toHaveLength(1);
});

test('that none of several files came in is an error, whatever the reason', async () => {
  disk = { '/a.png': 'file', '/b.png': 'file' };
  importFiles.mockResolvedValueOnce({ imported: 0, skipped: 2, errors: [] });
  dropOn(document.body, ['a.png', 'b.png']);
  await vi.waitFor(() => expect(notices).toEqual(['Imported: 0, skipped: 2']));
  expect(showsError()).toBe(true);
});

test('what is dragged within the editor, and text for a text field, is not taken', () => {
  const address = { 'text/plain': 'http://127.0.0.1/a.png' };
  expect(dropOn(document.querySelector('input')!, [], address).defaultPrevented).toBe(false);
  const own = new DragEvent('dragstart', { dataTransfer: new DataTransfer(), bubbles: true });
  document.body.dispatchEvent(own);
  const types = Object.fromEntries(own.dataTransfer!.types.map((type) => [type, '1']));
  expect(dropOn(document.body, ['a.mp4'], { ...types, ...address }).defaultPrevented).toBe(false);
});
