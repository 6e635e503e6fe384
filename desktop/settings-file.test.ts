import { mkdirSync, mkdtempSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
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
