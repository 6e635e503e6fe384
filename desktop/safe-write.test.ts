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
import { afterEach, beforeEach, expect, test } from 'vitest';
import { removeRests, temporaryName, writeFileSafely } from './safe-write';

let folder: string;
beforeEach(() => void (folder = mkdtempSync(join(tmpdir(), 'tavelo-write-'))));
afterEach(() => rmSync(folder, { recursive: true }));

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

test('only what a killed writer left long ago is cleaned up', async () => {
  const [left, growing] = [temporaryName(folder), temporaryName(folder)];
  const others = ['.film.tmp', 'film.ludra'].map((name) => join(folder, name));
  for (const path of [left, growing, ...others]) writeFileSync(path, 'x');
  for (const path of [left, ...others]) utimesSync(path, 0, 0);
  await removeRests(folder);
  expect(readdirSync(folder).toSorted()).toEqual(
    [growing, ...others].map((path) => basename(path)).toSorted(),
  );
});

test('a failed safe write leaves the old file and no rest', async () => {
  // A folder can't be replaced by a file: the last step fails.
  const target = join(folder, 'taken');
  mkdirSync(target);
  writeFileSync(join(target, 'inside'), 'old');
  await expect(writeFileSafely(target, 'new')).rejects.toThrow();
  expect(readdirSync(folder)).toEqual(['taken']);
  expect(readFileSync(join(target, 'inside'), 'utf8')).toBe('old');
});
