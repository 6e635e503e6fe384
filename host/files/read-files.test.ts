import { chmodSync, mkdtempSync, rmSync, truncateSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { isClosed } from './paths';
import { fileExists, ODCZYT_KAWALEK_MAX, readChunk, readWhole } from './read-files';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-read-'));
afterAll(() => rmSync(folder, { recursive: true }));

const at = (name: string) => join(folder, name);

function put(name: string, content: string): string {
  writeFileSync(at(name), content);
  return at(name);
}

test('reading: parts, ends, limits, and nothing but regular files', async () => {
  const film = at('film.mp4');
  writeFileSync(film, Uint8Array.from([0, 1, 2, 3, 4]));
  const part = async (offset: number, length: number) => [
    ...(await readChunk({ filePath: film, offset, length })),
  ];
  expect(await part(1, 3)).toEqual([1, 2, 3]);
  expect(await part(3, 9)).toEqual([3, 4]);
  expect(await part(9, 1)).toEqual([]);
  expect(await part(-2, 2)).toEqual([0, 1]);
  expect(await part(0, NaN)).toEqual([]);
  truncateSync(film, 100 * 1024 * 1024);
  expect((await readChunk({ filePath: film, offset: 0, length: 1e9 })).length).toBe(ODCZYT_KAWALEK_MAX);

  for (const path of ['/dev/zero', folder, at('missing'), 'package.json', ''])
    await expect(readWhole(path), path).rejects.toThrow();
});

test('a file exists when it is a regular one that holds something', async () => {
  expect(await fileExists(put('full.wav', 'film'))).toBe(true);
  for (const path of [put('empty.wav', ''), folder, at('missing'), ''])
    expect(await fileExists(path)).toBe(false);
});

test('closed is what the user may not read, and not what is missing', async () => {
  const film = put('closed.mp4', 'film');
  expect([await isClosed(film), await isClosed(at('missing'))]).toEqual([false, false]);
  chmodSync(film, 0);
  // Root may read everything.
  const isPlainUser = (process.getuid?.() ?? 0) > 0;
  expect(await isClosed(film)).toBe(isPlainUser);
});
