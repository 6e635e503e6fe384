import { mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import * as drives from '../../desktop/silent-drives';
import { listDir } from './list-dir';

vi.mock('../../desktop/silent-drives', { spy: true });

let folder: string;
beforeEach(() => void (folder = mkdtempSync(join(tmpdir(), 'tavelo-list-'))));
afterEach(() => rmSync(folder, { recursive: true }));

function put(...names: string[]): void {
  for (const name of names) {
    mkdirSync(dirname(join(folder, name)), { recursive: true });
    writeFileSync(join(folder, name), '');
  }
}

const names = async (depth?: number, exts?: string[]): Promise<string[]> =>
  (await listDir({ dirPath: folder, exts, depth })).files.map(({ rel }) => rel);

test('lists what was asked for, in Polish order, without hidden files and links', async () => {
  put('b.wav', 'a/c.wav', 'ą.wav', 'a.MP4', 'notes.txt', '.hidden.wav', '.git/x.wav');
  symlinkSync(folder, join(folder, 'loop'));
  expect(await names(3, ['WAV', 'mp4'])).toEqual(['a.MP4', 'a/c.wav', 'ą.wav', 'b.wav']);
  expect(await names(0, [])).toEqual(['a.MP4', 'ą.wav', 'b.wav', 'notes.txt']);
  put('n/p10.jpg', 'n/p9.jpg');
  expect(await names(1, ['jpg'])).toEqual(['n/p9.jpg', 'n/p10.jpg']);
  const { files } = await listDir({ dirPath: folder, exts: ['mp4'] });
  expect(files).toEqual([{ path: join(folder, 'a.MP4'), name: 'a.MP4', ext: 'mp4', rel: 'a.MP4' }]);
});

test('descends two levels, and never more than four', async () => {
  put('0', '1/1', '1/2/2', '1/2/3/3', '1/2/3/4/4', '1/2/3/4/5/5');
  const deepest = async (depth?: number) => (await names(depth)).map((rel) => rel.at(-1)).sort();
  expect(await deepest()).toEqual(['0', '1', '2']);
  expect(await deepest(0)).toEqual(['0']);
  expect(await deepest(7)).toEqual(['0', '1', '2', '3', '4']);
});

test('stops at 1500 files', async () => {
  put(...Array.from({ length: 1501 }, (_, i) => `${i % 2}/${i}.png`));
  const { files, truncated } = await listDir({ dirPath: folder });
  expect([files.length, truncated]).toEqual([1500, true]);
});

test('a folder that is gone, a file and a relative path have no files', async () => {
  put('film.mp4');
  const nothing = { files: [], truncated: false };
  expect(await listDir({ dirPath: join(folder, 'gone') })).toEqual({ ...nothing, exists: false });
  expect(await listDir({ dirPath: join(folder, 'film.mp4') })).toEqual({ ...nothing, exists: true });
  expect(await listDir({ dirPath: '.' })).toEqual({ ...nothing, exists: false });
});

test('a drive that does not answer hides no other files, and is not an empty folder', async () => {
  put('film.mp4');
  mkdirSync(join(folder, 'nas'));
  const silent = Object.assign(new Error('silent'), { code: drives.SILENT });
  const { listInTime: list } = await vi.importActual<typeof drives>('../../desktop/silent-drives');
  vi.mocked(drives.listInTime).mockImplementation((path) =>
    path.endsWith('nas') ? Promise.reject(silent) : list(path),
  );
  expect(await names()).toEqual(['film.mp4']);
  vi.mocked(drives.folderInTime).mockRejectedValueOnce(silent);
  await expect(listDir({ dirPath: join(folder, 'nas') })).rejects.toBe(silent);
});
