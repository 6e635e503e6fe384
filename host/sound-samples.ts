// The sound of the user's files as low-rate samples, from which the editor draws waveforms.
import { constants, setPriority } from 'node:os';
import type { ChildProcess } from 'node:child_process';
import type { Bytes } from '../common/bridge';
import { audioCache } from './audio-cache';
import { runFfmpeg } from './ffmpeg';
import { readWhole } from './read-files';
import { tempFile } from './temp-files';
import { workFile } from './work-file';

/** Sample 0 is second 0 of the source, also where its sound begins later; gaps stay as long as they are. */
export const START_ALIGNMENT = 'aresample=async=1:first_pts=0';
const JOB = 'raw8k|v2';
/** A folder full of films must not slow down the preview. */
const JOBS_AT_ONCE = 2;

let free = JOBS_AT_ONCE;
const waiting: (() => void)[] = [];

async function inTurn<T>(job: () => Promise<T>): Promise<T> {
  if (free > 0) free--;
  else await new Promise<void>((start) => waiting.push(start));
  try {
    return await job();
  } finally {
    const startNext = waiting.shift();
    if (startNext) startNext();
    else free++;
  }
}

function toBackground({ pid }: ChildProcess): void {
  if (pid) setPriority(pid, constants.priority.PRIORITY_BELOW_NORMAL);
}

async function makeSamples(path: string): Promise<string> {
  const st = await audioCache.stamp(path);
  if (st === null) throw new Error(`no such file: ${path}`);
  const input = ['-y', '-i', path, '-vn', '-sn', '-dn', '-af', START_ALIGNMENT];
  const samples = ['-ac', '1', '-ar', '8000', '-f', 'u8', '-acodec', 'pcm_u8'];
  const out = await workFile(tempFile('.raw'), (part) =>
    runFfmpeg([...input, ...samples, part], undefined, toBackground),
  );
  await audioCache.set(path, JOB, out, st);
  return out;
}

const running = new Map<string, Promise<string>>();

function samplesFile(path: string): Promise<string> {
  const known = running.get(path);
  if (known) return known;
  const job = inTurn(async () => (await audioCache.get(path, JOB)) ?? makeSamples(path)).finally(() =>
    running.delete(path),
  );
  running.set(path, job);
  return job;
}

/** Null when the file has no sound or can't be read. */
export async function audioRaw(path: string): Promise<Bytes | null> {
  try {
    return await readWhole(await samplesFile(path));
  } catch {
    return null;
  }
}
