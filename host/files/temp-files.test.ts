import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { audioCache } from '../sound/audio-cache';
import { keepFile } from './in-use';
import { state } from '../state';
import * as temp from './temp-files';

beforeEach(() => void (state.TEMP_DIR = mkdtempSync(join(tmpdir(), 'tavelo-temp-'))));
afterEach(() => rmSync(state.TEMP_DIR, { recursive: true }));

const inTemp = (name: string) => join(state.TEMP_DIR, name);

function put(name: string, size = 1, ageDays = 0): string {
  mkdirSync(join(inTemp(name), '..'), { recursive: true });
  writeFileSync(inTemp(name), new Uint8Array(size));
  const changed = Date.now() / 1000 - ageDays * 86_400;
  utimesSync(inTemp(name), changed, changed);
  return inTemp(name);
}

test.each([
  ['.wav', '.wav'],
  ['.WAV', '.wav'],
  ['wav', '.bin'],
  ['.exe', '.bin'],
  ['/../x.wav', '.bin'],
  [undefined, '.bin'],
])('the ending %s becomes %s', (ext, kept) => {
  expect(temp.tempFile(ext)).toMatch(new RegExp(`/zx_\\d+_[0-9a-z]{6}\\${kept}$`));
});

test('only what lies below the folder is inside it', () => {
  const cases = {
    'a.wav': true,
    'a/b.wav': true,
    '..a': true,
    '': false,
    '../a.wav': false,
    'a/../../b': false,
  };
  for (const [name, inside] of Object.entries(cases))
    expect(temp.wTemp(`${state.TEMP_DIR}/${name}`), name).toBe(inside);
  expect(temp.wTemp(`${state.TEMP_DIR}-other/a.wav`)).toBe(false);
});

test('an upload keeps its slices in order and ends once', async () => {
  const id = await temp.writeTempBegin({ ext: '.wav' });
  for (const data of [[1], [2, 3], [4, 5, 6]]) await temp.writeTempChunk({ id, data: Uint8Array.from(data) });
  expect(await temp.writeTempEnd({ id })).toBe(id);
  expect([...readFileSync(id)]).toEqual([1, 2, 3, 4, 5, 6]);

  expect(await temp.writeTempEnd({ id })).toBe(id);
  await expect(temp.writeTempChunk({ id, data: new Uint8Array(1) })).rejects.toThrow(`nieznany plik ${id}`);
});

test('a clean-up deletes files and folders, but nothing protected or in use', async () => {
  const kept = ['a.webm', 'b.PNG', 'c.jpg', 'd.JPEG', 'job.mp4', 'job/part.mkv'].map((name) => put(name));
  const gone = [put('mix.wav', 1000), put('old.mp4', 500), put('cache/x.bin', 7)];
  const release = [keepFile(inTemp('job.mp4')), keepFile(inTemp('job/part.mkv'))];
  const upload = await temp.writeTempBegin({ ext: '.wav' });

  expect(await temp.tempClean()).toEqual({ files: 3, bytes: 1500 });
  expect(gone.filter(existsSync)).toEqual([]);
  expect([...kept, upload].filter((path) => !existsSync(path))).toEqual([]);
  expect(await temp.tempInfo()).toEqual({ files: 6, bytes: 5, dir: state.TEMP_DIR });

  await temp.writeTempEnd({ id: upload });
  for (const f of release) f();
  expect((await temp.tempClean()).files).toBe(3);
});

test('a file stays until everybody who holds it has let go', async () => {
  const path = put('mix.wav');
  const [first, second] = [keepFile(path), keepFile(path)];
  first();
  first();
  await temp.tempClean();
  expect(existsSync(path)).toBe(true);
  second();
  await temp.tempClean();
  expect(existsSync(path)).toBe(false);
});

test('what the editor plays survives a clean-up, and is not made a second time', async () => {
  state.dataFolder = state.TEMP_DIR;
  const [source, played, other] = [put('film.png'), put('voice.wav'), put('old.wav')];
  const stamp = await audioCache.stamp(source);
  await audioCache.set(source, 'std', played, stamp);
  await audioCache.set(source, 'strong', other, stamp);
  await temp.tempClean([played, '/no/such/file']);
  expect([played, other].map(existsSync)).toEqual([true, false]);
  expect([await audioCache.get(source, 'std'), await audioCache.size()]).toEqual([played, 1]);
  await temp.tempClean();
  expect(existsSync(played)).toBe(false);
});

test('the clean-up by age deletes what was last changed over a week ago', async () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  const [old, young, picture] = [put('old.wav', 1_572_864, 8), put('young.wav', 1, 6), put('A.PNG', 1, 400)];
  expect(await temp.sprzatajStareTemp()).toEqual({ files: 1, bytes: 1_572_864 });
  expect([old, young, picture].map(existsSync)).toEqual([false, true, true]);
  expect(log).toHaveBeenCalledWith('[temp] usunięto 1 plików starszych niż 7 dni (1.5 MB)');
});

test('a missing folder is an empty one', async () => {
  const dir = state.TEMP_DIR;
  state.TEMP_DIR = inTemp('missing');
  expect(await temp.tempClean()).toEqual({ files: 0, bytes: 0 });
  expect(await temp.tempInfo()).toMatchObject({ files: 0, bytes: 0 });
  state.TEMP_DIR = dir;
});
