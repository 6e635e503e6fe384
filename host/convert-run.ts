// Runs the conversions that the user may cancel.
import type { ChildProcess } from 'node:child_process';
import { runFfmpeg } from './ffmpeg';
import { M } from './texts';
import { sourceKey } from './work-file';

const running = new Set<ChildProcess>();
const cancelled = new WeakSet<ChildProcess>();

const keysOf = async (sources: string[]): Promise<string> =>
  (await Promise.all(sources.map((path) => sourceKey(path).catch(() => '')))).join('\n');

/** Like `runFfmpeg`, but rejects with "cancelled" when the user stopped it. */
export async function runConversion(
  sources: string[],
  args: string[],
  onStderr: (text: string) => void,
): Promise<void> {
  const before = await keysOf(sources);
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
  // A disc that was taken out, or a film that is still being copied, is for ffmpeg one that ends here.
  if ((await keysOf(sources)) !== before) throw new Error(M('errSourceChanged'));
}

export function convertCancel(): true {
  for (const process of running) {
    cancelled.add(process);
    process.kill('SIGKILL');
  }
  return true;
}
