// Films and sounds that the program makes from the user's files, and finds again instead of making them twice.
import { createHash } from 'node:crypto';
import { rmSync } from 'node:fs';
import { rename, rm, stat, utimes } from 'node:fs/promises';
import { parse, join } from 'node:path';
import { atExit } from '../../desktop/at-exit';
import { keepFile } from './in-use';
import { fileSize } from './paths';
import { wTemp } from './temp-files';
import { M } from '../texts';

/** What is smaller holds no picture and no sound. */
const FINISHED_BYTES = 1000;

const running = new Map<string, Promise<string>>();

/**
 * Answers `path` when the file is there. Otherwise `make` writes it under the name that it is given, and the file gets
 * its own name only when `make` succeeds. Requests for one file share one run.
 */
export function workFile(
  path: string,
  make: (partPath: string) => Promise<unknown>,
  finishedBytes = FINISHED_BYTES,
): Promise<string> {
  const known = running.get(path);
  if (known) return known;
  const run = findOrMake(path, make, finishedBytes).finally(() => running.delete(path));
  running.set(path, run);
  return run;
}

async function findOrMake(path: string, make: (partPath: string) => Promise<unknown>, finishedBytes: number) {
  if (await isFinished(path, finishedBytes)) {
    // The clean-up deletes what was last changed long ago.
    const now = new Date();
    if (wTemp(path)) await utimes(path, now, now).catch(() => {});
    return path;
  }
  const part = partPath(path);
  return withScratchFiles([part], async () => {
    // Whoever still writes to the part of an earlier run does so without a name.
    await rm(part, { force: true });
    await make(part);
    if (!(await isFinished(part, finishedBytes)))
      throw new Error(`${M('errFfmpegCode')}0${M('errEmptyFile')}`);
    await rename(part, path);
    return path;
  });
}

/** Files that only `job` needs: no clean-up touches them, and they are gone afterwards, also when the host ends. */
export async function withScratchFiles<T>(paths: string[], job: () => Promise<T>): Promise<T> {
  const releases = paths.flatMap((path) => [keepFile(path), atExit(() => rmSync(path, { force: true }))]);
  try {
    return await job();
  } finally {
    for (const path of paths) await rm(path, { force: true }).catch(() => {});
    for (const release of releases) release();
  }
}

/** Where a file grows until it is whole. */
function partPath(path: string): string {
  const { dir, name, ext } = parse(path);
  return join(dir, `${name}.part${ext}`);
}

/** Whether the film or sound needn't be made any more. */
export const wBuforze = (path: string): Promise<boolean> => isFinished(path, FINISHED_BYTES);

const isFinished = (path: string, finishedBytes: number) =>
  fileSize(path).then(
    (size) => size > finishedBytes,
    () => false,
  );

/**
 * Stands for the content of a source file in the name of what is made from it. Rejects for anything but a regular file
 * with its whole path: no address or other input of ffmpeg comes from the page.
 */
export async function sourceKey(path: string): Promise<string> {
  const size = await fileSize(path);
  // Our own files never change, but their time does when they are used.
  if (wTemp(path)) return `${path}:${size}`;
  const { mtimeMs } = await stat(path);
  return `${path}:${size}:${Math.floor(mtimeMs)}`;
}

/**
 * "" for what isn't there or holds nothing. One after the other: a network drive that doesn't answer holds up one of the
 * few threads that read files, not all of them.
 */
export async function fileKeys(paths: string[]): Promise<string[]> {
  const keyOf = async (path: string) => ((await fileSize(path)) > 0 ? sourceKey(path) : '');
  const keys: string[] = [];
  for (const path of paths) keys.push(await keyOf(path).catch(() => ''));
  return keys;
}

/** The first hexadecimal digits of the text's MD5 digest: a name, not a protection. */
export const shortHash = (text: string, digits: number): string =>
  createHash('md5').update(text).digest('hex').slice(0, digits);

/** Stands for a stretch of the source in such a name. */
export const milliseconds = (...seconds: number[]): number[] =>
  seconds.map((time) => Math.round(time * 1000));

const keysOf = async (sources: string[]): Promise<string> =>
  (await Promise.all(sources.map((path) => sourceKey(path).catch(() => '')))).join('\n');

/**
 * Rejects when a source isn't the same after the job: a disc that was taken out, or a film that is still being copied,
 * is for ffmpeg one that ends here.
 */
export async function whileUnchanged<T>(sources: string[], job: () => Promise<T>): Promise<T> {
  const releases = sources.map(keepFile);
  try {
    const before = await keysOf(sources);
    const result = await job();
    if ((await keysOf(sources)) !== before) throw new Error(M('errSourceChanged'));
    return result;
  } finally {
    for (const release of releases) release();
  }
}
