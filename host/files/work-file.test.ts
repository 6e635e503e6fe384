import {
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { runFfmpeg } from '../ffmpeg/ffmpeg';
import { state } from '../state';
import { tempClean } from './temp-files';
import { fileKeys, sourceKey, workFile } from './work-file';

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'tavelo-work-'));
  state.TEMP_DIR = join(folder, 'temp');
  mkdirSync(state.TEMP_DIR);
});
afterEach(() => rmSync(folder, { recursive: true }));

const film = 'film'.repeat(300);

test('requests for one file share a run, and later ones find the file', async () => {
  const path = join(state.TEMP_DIR, 'zx_conv_1.mp4');
  writeFileSync(path, 'left by a full disk');
  const make = vi.fn(async (part: string) => {
    expect(part).toMatch(/\.mp4$/);
    await writeFile(part, film);
    await tempClean();
  });
  expect(await Promise.all([workFile(path, make), workFile(path, make)])).toEqual([path, path]);
  utimesSync(path, 1, 1);
  expect(await workFile(path, make)).toBe(path);
  expect(make).toHaveBeenCalledOnce();
  expect(readFileSync(path, 'utf8')).toBe(film);
  // It is in use, and the clean-up by age must see that.
  expect(Date.now() - statSync(path).mtimeMs).toBeLessThan(60_000);
});

test('a failed run leaves nothing, and the next begins anew', async () => {
  const path = join(folder, 'title.mp4');
  const fail = async (part: string) => {
    await writeFile(part, film, { flag: 'wx' });
    throw new Error('disk full');
  };
  await expect(workFile(path, fail)).rejects.toThrow('disk full');
  // ffmpeg ends well when there was nothing to encode.
  await expect(workFile(path, (part) => writeFile(part, 'no frame'))).rejects.toThrow('pusty plik');
  expect(readdirSync(folder)).toEqual(['temp']);
  await workFile(path, (part) => writeFile(part, film));
  expect(readdirSync(folder)).toEqual(['temp', 'title.mp4']);
});

test('the end of the host ends its runs and takes away what they began', async () => {
  const endless = '-re -f lavfi -i testsrc2 -f matroska'.split(' ');
  const run = workFile(join(folder, 'film.mkv'), (part) => runFfmpeg([...endless, part]));
  const ended = expect(run).rejects.toThrow('SIGKILL');
  await vi.waitFor(() => expect(readdirSync(folder)).toHaveLength(2));
  const atEnd = process.listeners('exit').at(-1)!;
  atEnd(0);
  expect(readdirSync(folder)).toEqual(['temp']);
  await ended;
  expect(process.listeners('exit')).not.toContain(atEnd);
});

test('the key of a source changes with its content, not with the use of our own files', async () => {
  const user = join(folder, 'a.wav');
  const own = join(state.TEMP_DIR, 'zx_conv_1.mp4');
  const keys = async () => [await sourceKey(user), await sourceKey(own)];
  for (const path of [user, own]) writeFileSync(path, film);
  const [userKey, ownKey] = await keys();
  for (const path of [user, own]) utimesSync(path, 1, 1);
  expect(await keys()).toEqual([expect.not.stringMatching(userKey), ownKey]);
  for (const path of [folder, 'a.wav', `file:${user}`, 'http://127.0.0.1/a.wav'])
    await expect(sourceKey(path), path).rejects.toThrow();
});

test('files that are replaced, gone or empty are told from those that stay', async () => {
  const paths = ['kept.mp4', 'replaced.mp4', 'gone.mp4'].map((name) => join(folder, name));
  for (const path of paths) writeFileSync(path, film);
  const [kept] = await fileKeys(paths);
  writeFileSync(paths[1], `${film}, and more`);
  rmSync(paths[2]);
  writeFileSync(join(folder, 'empty.mp4'), '');
  const keys = await fileKeys([...paths, join(folder, 'empty.mp4'), folder, '']);
  const replaced = `${paths[1]}:${film.length + ', and more'.length}`;
  expect(keys).toEqual([kept, expect.stringContaining(replaced), '', '', '', '']);
  expect(keys[1]).not.toBe((await fileKeys(paths))[0]);
});
