import { spawnSync } from 'node:child_process';
import {
  chmodSync,
  mkdirSync,
  mkdtempSync,
  readFileSync,
  readdirSync,
  rmSync,
  statSync,
  symlinkSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { removeRests, temporaryName, writeFileSafely } from './safe-write';
import { openSettings } from './settings-file';

let folder: string;
let path: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'tavelo-settings-'));
  path = join(folder, 'settings.json');
});
afterEach(() => {
  vi.restoreAllMocks();
  rmSync(folder, { recursive: true });
});

test('settings are there at the next start, the last change counts', async () => {
  const settings = openSettings(path);
  settings.set('zx-theme', 'dark');
  settings.set('zx-theme', 'light');
  settings.set('__proto__', 'x');
  settings.set('zx-gone', 'x');
  settings.set('zx-gone', null);
  settings.set('zx-odd', { no: 'text' });
  const first = settings.flush();
  settings.set('zx-lang', 'pl');
  await Promise.all([first, settings.flush()]);

  const next = openSettings(path);
  expect(Object.entries(next.all())).toEqual([
    ['zx-theme', 'light'],
    ['__proto__', 'x'],
    ['zx-lang', 'pl'],
  ]);
  expect(next.get('zx-theme')).toBe('light');
  expect(next.get('zx-none')).toBeNull();
});

test('a change is written by itself a moment later', async () => {
  openSettings(path).set('zx-a', '1');
  await vi.waitFor(() => expect(JSON.parse(readFileSync(path, 'utf8'))).toEqual({ 'zx-a': '1' }));
});

test('a broken file is kept aside', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  writeFileSync(path, '{"zx-theme": "li');
  const settings = openSettings(path);
  expect(settings.all()).toEqual({});
  settings.set('zx-a', '1');
  await settings.flush();
  const aside = readdirSync(folder).find((name) => name.includes('broken'))!;
  expect(readFileSync(join(folder, aside), 'utf8')).toBe('{"zx-theme": "li');
  expect(openSettings(path).all()).toEqual({ 'zx-a': '1' });
});

test('settings that could not be written are written with the next flush', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const settings = openSettings(join(folder, 'later', 'settings.json'));
  settings.set('zx-a', '1');
  await settings.flush();
  mkdirSync(join(folder, 'later'));
  await settings.flush();
  expect(openSettings(join(folder, 'later', 'settings.json')).all()).toEqual({ 'zx-a': '1' });
});

test('a safe write replaces the file behind a link and keeps its rights', async () => {
  const project = join(folder, 'film.ludra');
  writeFileSync(project, 'old');
  chmodSync(project, 0o600);
  const link = join(folder, 'link.ludra');
  symlinkSync(project, link);
  await writeFileSafely(link, 'new');
  expect(readFileSync(project, 'utf8')).toBe('new');
  expect(statSync(project).mode & 0o777).toBe(0o600);
  expect(readdirSync(folder).toSorted()).toEqual(['film.ludra', 'link.ludra']);
});

test('only what a killed writer left is cleaned up; of other machines, what is old', async () => {
  const { pid } = spawnSync('true');
  const elsewhere = () => temporaryName(folder, pid).replace(/\.[0-9a-f]+-/, '.01234567-');
  const [left, growing, foreign, foreignOld] = [
    temporaryName(folder, pid),
    temporaryName(folder),
    elsewhere(),
    elsewhere(),
  ];
  const others = ['.film.tmp', 'film.ludra'].map((name) => join(folder, name));
  for (const path of [left, growing, foreign, foreignOld, ...others]) writeFileSync(path, 'x');
  for (const path of [growing, foreignOld, ...others]) utimesSync(path, 0, 0);
  await removeRests(folder);
  expect(readdirSync(folder).toSorted()).toEqual(
    [growing, foreign, ...others].map((path) => basename(path)).toSorted(),
  );
});

test('a safe write that fails or is stopped leaves the old file and no rest', async () => {
  // A folder can't be replaced by a file: the last step fails.
  const target = join(folder, 'taken');
  mkdirSync(target);
  writeFileSync(join(target, 'inside'), 'old');
  await expect(writeFileSafely(target, 'new')).rejects.toThrow();
  writeFileSync(path, 'old');
  const stop = new AbortController();
  const make = async (temporary: string) => {
    writeFileSync(temporary, 'new');
    stop.abort();
  };
  await expect(writeFileSafely(path, make, stop.signal)).rejects.toThrow();
  expect(readdirSync(folder)).toEqual(['settings.json', 'taken']);
  expect(readFileSync(join(target, 'inside'), 'utf8')).toBe('old');
  expect(readFileSync(path, 'utf8')).toBe('old');
});
