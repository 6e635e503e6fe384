// Films and sounds that the program makes from the user's files, and finds again instead of making them twice.
import { createHash } from 'node:crypto';
import type { Stats } from 'node:fs';
import { rename, rm, utimes } from 'node:fs/promises';
import { dirname, extname } from 'node:path';
import { deleteAtExit } from '../../desktop/at-exit';
import { temporaryName } from '../../desktop/safe-write';
import { keepFile } from './in-use';
import { fileSize, fileStats } from './paths';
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
  const part = temporaryName(dirname(path), extname(path));
  return withScratchFiles([part], async () => {
    await make(part);
    if (!(await isFinished(part, finishedBytes)))
      throw new Error(`${M('errFfmpegCode')}0${M('errEmptyFile')}`);
    await rename(part, path);
    return path;
  });
}

/** Files that only `job` needs: no clean-up touches them, and they are gone afterwards, also when the host ends. */
export async function withScratchFiles<T>(paths: string[], job: () => Promise<T>): Promise<T> {
  const releases = paths.flatMap((path) => [keepFile(path), deleteAtExit(path)]);
  try {
    return await job();
  } finally {
    for (const path of paths) await rm(path, { force: true }).catch(() => {});
    for (const release of releases) release();
  }
}

/** Whether the film or sound needn't be made any more. */
export const wBuforze = (path: string): Promise<boolean> => isFinished(path, FINISHED_BYTES);

const isFinished = (path: string, finishedBytes: number) =>
  fileSize(path).then(
    (size) => size > finishedBytes,
    () => false,
  );

// Our own files never change, but their time does when they are used.
const keyOf = (path: string, { size, mtimeMs }: Stats): string =>
  wTemp(path) ? `${path}:${size}` : `${path}:${size}:${Math.floor(mtimeMs)}`;

/**
 * Stands for the content of a source file in the name of what is made from it. Rejects for anything but a regular file
 * with its whole path: no address or other input of ffmpeg comes from the page.
 */
export const sourceKey = async (path: string): Promise<string> => keyOf(path, await fileStats(path));

/** "" for what isn't there or holds nothing. */
export const fileKeys = (paths: string[]): Promise<string[]> =>
  Promise.all(
    paths.map(async (path) => {
      const stats = await fileStats(path).catch(() => null);
      return stats?.size ? keyOf(path, stats) : '';
    }),
  );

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
