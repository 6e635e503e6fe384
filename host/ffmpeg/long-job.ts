// Jobs that take long: the editor hears how far they are, and may cancel them.
import type { ChildProcess } from 'node:child_process';
import { basename } from 'node:path';
import type { LongJob } from '../../common/bridge';
import { push } from '../state';
import { runFfmpeg, secondsDone } from './ffmpeg';

/** A running job, or a part of one. */
export interface Step {
  /** Aborted when the user cancels the job. */
  signal: AbortSignal;
  /** Takes the share that is done, from 0 to 1. */
  tell(done: number): void;
}

const running = new Map<AbortController, LongJob>();

/** Milliseconds for a cancelled job to clear up. What waits for a drive that doesn't answer can't even be killed. */
const CLEAR_UP_MS = 1000;

/**
 * `source` is the file that it is about. Rejects with "cancelled" when `work` fails after a cancel, or doesn't end; what is
 * left of it then ends with nobody waiting.
 */
export async function longJob<T>(job: LongJob, source: string, work: (step: Step) => Promise<T>): Promise<T> {
  const file = basename(source);
  const control = new AbortController();
  running.set(control, job);
  const tell = (done: number) =>
    push('jobProgress', { job, file, pct: Math.min(99, Math.round(Math.min(1, done) * 100)) });
  const givenUp = new Promise<never>((_, giveUp) => {
    control.signal.addEventListener('abort', () => setTimeout(giveUp, CLEAR_UP_MS));
  });
  try {
    return await Promise.race([work({ signal: control.signal, tell }), givenUp]);
  } catch (error) {
    throw control.signal.aborted ? new Error('cancelled') : error;
  } finally {
    running.delete(control);
  }
}

export function jobCancel(job: LongJob): true {
  for (const [control, kind] of running) if (kind === job) control.abort();
  return true;
}

/** The part of a step that begins when `from` of it is done and makes `share` of it, both from 0 to 1. */
export const partOf = ({ signal, tell }: Step, from: number, share: number): Step => ({
  signal,
  tell: (done) => tell(from + share * Math.min(1, done)),
});

/** For pieces of ffmpeg's log: tells how much of `length` is done, in seconds unless `read` counts something else. */
export function telling({ tell }: Step, length: number, read = secondsDone): (log: string) => void {
  // Picture and sound take turns to be ahead, and newer ffmpegs tell now of one, now of the other.
  let most = 0;
  return (log) => {
    const done = read(log);
    if (done !== null && length > 0) tell((most = Math.max(most, done / length)));
  };
}

interface Options {
  read?: typeof secondsDone;
  maxLog?: number;
}

/** Runs ffmpeg as the whole step. `length` is how much it makes, 0 when that isn't known or worth telling. */
export async function ffmpegStep(
  step: Step,
  args: string[],
  length: number,
  { read, maxLog }: Options = {},
): Promise<string> {
  const { signal } = step;
  const killable = (process: ChildProcess) => {
    const kill = () => process.kill('SIGKILL');
    // The cancel may have come between two steps.
    if (signal.aborted) return void kill();
    signal.addEventListener('abort', kill);
    process.on('close', () => signal.removeEventListener('abort', kill));
  };
  const log = await runFfmpeg(args, telling(step, length, read), killable, maxLog);
  signal.throwIfAborted();
  return log;
}
