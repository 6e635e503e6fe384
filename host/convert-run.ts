// Runs the conversions that the user may cancel.
import type { ChildProcess } from 'node:child_process';
import { runFfmpeg } from './ffmpeg';

const running = new Set<ChildProcess>();
const cancelled = new WeakSet<ChildProcess>();

/** Like `runFfmpeg`, but rejects with "cancelled" when the user stopped it. */
export async function runConversion(args: string[], onStderr: (text: string) => void): Promise<void> {
  let process: ChildProcess | undefined;
  try {
    await runFfmpeg(args, onStderr, (child) => {
      process = child;
      running.add(child);
    });
  } catch (error) {
    throw process && cancelled.has(process) ? new Error('cancelled') : error;
  } finally {
    if (process) running.delete(process);
  }
}

export function convertCancel(): true {
  for (const process of running) {
    cancelled.add(process);
    process.kill('SIGKILL');
  }
  return true;
}
