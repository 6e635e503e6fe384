// An ffmpeg that makes a film of what the page sends it piece by piece.
import type { ChildProcess } from 'node:child_process';
import { platform } from 'node:process';
import { toolPath } from '../../desktop/find-program';
import { frameWriter } from '../../desktop/ffmpeg/frame-order';
import { startTool } from '../../desktop/ffmpeg/tools';
import { failure, isWhole, withoutProgress, type Outcome } from './outcome';
import { M } from '../texts';

/** Characters of its log, which may grow for hours. */
const LOG_LENGTH = 4000;

interface Run {
  args: string[];
  process: ChildProcess;
  write(data: Uint8Array): Promise<void>;
  ended: Promise<Outcome>;
  /** It has got the whole film. */
  fed: boolean;
  cancelled: boolean;
}

function startRun(args: string[], onLog?: (text: string) => void): Run {
  const process = startTool('ffmpeg', args, {
    stdio: ['pipe', 'ignore', 'pipe'],
    // Ctrl+C in the terminal only asks whether to close.
    detached: platform !== 'win32',
  });
  let log = '';
  process.stderr!.setEncoding('utf8').on('data', (text: string) => {
    log = withoutProgress(log + text).slice(-LOG_LENGTH);
    onLog?.(text);
  });
  const ended = new Promise<Outcome>((resolve) => {
    process.on('close', (code, signal) => resolve({ code, signal, log }));
    process.on('error', (error: NodeJS.ErrnoException) => {
      // Otherwise it runs and only a signal did not reach it.
      if (process.pid === undefined) resolve({ code: error.code ?? null, signal: null, log: error.message });
    });
  });
  return { args, process, write: frameWriter(process.stdin!), ended, fed: false, cancelled: false };
}

/** Runs one film at a time. Unless it is cancelled, its process outlives the host and finishes what it got. */
export function fedJob() {
  let current: Run | null = null;
  /** Of a run that ended by itself with a failure; told once, by the next request. */
  let crash: Error | null = null;

  function takeCrash(): Error | null {
    const told = crash;
    crash = null;
    return told;
  }

  return {
    isRunning: () => current !== null,

    /** Answers when the process has ended: whether the film is whole. */
    start(args: string[], onLog?: (text: string) => void): Promise<boolean> {
      if (current) throw new Error(M('errExportRunning'));
      if (!toolPath('ffmpeg')) throw new Error(M('errFfmpegMissing'));
      crash = null;
      const run = startRun(args, onLog);
      current = run;
      void run.ended.then((end) => {
        if (run.cancelled || end.code === 0) return;
        crash = failure(end, args);
        current = null;
      });
      return run.ended.then((end) => run.fed && !run.cancelled && isWhole(end));
    },

    /** Answers when the system has taken the bytes. */
    async write(data: Uint8Array): Promise<true> {
      const run = current;
      if (!run) throw takeCrash() ?? new Error(M('errExportNotRunning'));
      try {
        await run.write(data);
        return true;
      } catch (error) {
        // The reason is known only when it has ended.
        const end = await run.ended;
        const code = (error as NodeJS.ErrnoException).code ?? null;
        if (current === run) throw failure({ ...end, code }, run.args);
        throw takeCrash() ?? new Error(M('errExportNotRunning'), { cause: error });
      }
    },

    /** Waits until the film is whole; false when none is being made. Rejects with "cancelled" after `cancel`. */
    async finish(): Promise<boolean> {
      const run = current;
      if (!run) {
        const told = takeCrash();
        if (told) throw told;
        return false;
      }
      run.fed = true;
      run.process.stdin!.end();
      const end = await run.ended;
      if (run.cancelled) throw new Error('cancelled');
      current = null;
      crash = null;
      if (!isWhole(end)) throw failure(end, run.args);
      return true;
    },

    /** Kills at once; what was written of the film stays. */
    cancel(): true {
      if (!current) return true;
      current.cancelled = true;
      current.process.stdin!.destroy();
      current.process.kill('SIGKILL');
      current = null;
      return true;
    },
  };
}
