// Jobs that the user may stop.
import type { ChildProcess } from 'node:child_process';
import { runFfmpeg } from './ffmpeg';

/** For `onSpawn`: ends the process as soon as its job is stopped. */
export const killedBy = (signal: AbortSignal) => (process: ChildProcess) => {
  const kill = () => process.kill('SIGKILL');
  if (signal.aborted) return void kill();
  signal.addEventListener('abort', kill);
  process.on('close', () => signal.removeEventListener('abort', kill));
};

/** Jobs that are stopped together. */
export function stoppableJobs() {
  const running = new Set<AbortController>();

  /** Rejects with "cancelled" when the job was stopped. */
  async function run<T>(job: (signal: AbortSignal) => Promise<T>): Promise<T> {
    const control = new AbortController();
    running.add(control);
    try {
      return await job(control.signal);
    } catch (error) {
      throw control.signal.aborted ? new Error('cancelled') : error;
    } finally {
      running.delete(control);
    }
  }

  return {
    run,
    ffmpeg: (args: string[], onStderr?: (text: string) => void): Promise<string> =>
      run((signal) => runFfmpeg(args, onStderr, killedBy(signal))),
    stop(): true {
      for (const control of running) control.abort();
      return true;
    },
  };
}
