import { chmodSync, mkdtempSync, rmSync, statSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { documentsFolder, systemTempFolder, userDataFolder } from './folders';

let scratch = '';
beforeEach(() => void (scratch = mkdtempSync(join(tmpdir(), 'tavelo-folders-'))));
afterEach(() => rmSync(scratch, { recursive: true }));

test.each([
  [{}, 'linux', '/home/a/.config/tavelo'],
  [{ XDG_CONFIG_HOME: '/cfg' }, 'linux', '/cfg/tavelo'],
  [{}, 'darwin', '/home/a/Library/Application Support/Tavelo'],
  [{ APPDATA: '/roaming' }, 'win32', '/roaming/Tavelo'],
] as const)('with %o on %s the data folder is %s', (env, platform, folder) => {
  expect(userDataFolder(env, platform, '/home/a')).toBe(folder);
});

test('the documents lie where the desktop says', () => {
  const folder = () => documentsFolder({ XDG_CONFIG_HOME: scratch }, 'linux', '/home/a');
  expect(folder()).toBe('/home/a/Documents');
  writeFileSync(join(scratch, 'user-dirs.dirs'), '# Folders\nXDG_DOCUMENTS_DIR="$HOME/Dokumenty"\n');
  expect(folder()).toBe('/home/a/Dokumenty');
});

test('the temporary folder is private, and never a place that somebody else prepared', () => {
  const folder = join(scratch, 'tavelo');
  expect(systemTempFolder(scratch)).toBe(folder);
  chmodSync(folder, 0o777);
  expect(systemTempFolder(scratch)).toBe(folder);
  expect(statSync(folder).mode & 0o777).toBe(0o700);

  for (const take of [() => symlinkSync(scratch, folder), () => writeFileSync(folder, '')]) {
    rmSync(folder, { recursive: true });
    take();
    expect(systemTempFolder(scratch)).toBeNull();
  }
});
