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

test('only what a killed writer left is cleaned up; of other machines, what is old', async () => {
  const { pid } = spawnSync('true');
  const elsewhere = () => temporaryName(folder, '', pid).replace(/\.[0-9a-f]+-/, '.01234567-');
  const [left, growing, foreign, foreignOld] = [
    temporaryName(folder, '.mp4', pid),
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
  const path = join(folder, 'film.mp4');
  writeFileSync(path, 'old');
  const stop = new AbortController();
  const make = async (temporary: string) => {
    writeFileSync(temporary, 'new');
    stop.abort();
  };
  await expect(writeFileSafely(path, make, stop.signal)).rejects.toThrow();
  expect(readdirSync(folder)).toEqual(['film.mp4', 'taken']);
  expect(readFileSync(join(target, 'inside'), 'utf8')).toBe('old');
  expect(readFileSync(path, 'utf8')).toBe('old');
});
