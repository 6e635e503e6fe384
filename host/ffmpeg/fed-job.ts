// An ffmpeg that makes a film of what the page sends it piece by piece.
import type { ChildProcess } from 'node:child_process';
import { platform } from 'node:process';
import { toolPath } from '../../desktop/find-program';
import { frameWriter } from '../../desktop/ffmpeg/frame-order';
import { startTool } from '../../desktop/ffmpeg/tools';
import { UNFINISHED } from './ffmpeg';
import { M } from '../texts';

const TAIL_LENGTH = 4000;

/** How a process ended: by itself, or by a signal, which has a name then. */
interface Ended {
  code: number | string | null;
  signal: string | null;
  /** The end of its log, where ffmpeg states the reason. */
  stderrTail: string;
}

export function crashMessage({ code, signal, stderrTail }: Ended): string {
  const reason = signal
    ? `sygnał ${signal} — koder padł (np. AV1/libsvtav1 nieobsługiwany na tym CPU)`
    : `kod ${code}`;
  return M('errFfmpegCode') + reason + (stderrTail && `\n${stderrTail}`);
}

const isWhole = ({ code, stderrTail }: Ended): boolean => code === 0 && !UNFINISHED.test(stderrTail);

interface Run {
  process: ChildProcess;
  write(data: Uint8Array): Promise<void>;
  ended: Promise<Ended>;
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
  let stderrTail = '';
  process.stderr!.setEncoding('utf8').on('data', (text: string) => {
    stderrTail = (stderrTail + text).slice(-TAIL_LENGTH);
    onLog?.(text);
  });
  const ended = new Promise<Ended>((resolve) => {
    process.on('close', (code, signal) => resolve({ code, signal, stderrTail }));
    process.on('error', (error: NodeJS.ErrnoException) => {
      // Otherwise it runs and only a signal did not reach it.
      if (process.pid === undefined)
        resolve({ code: error.code ?? null, signal: null, stderrTail: error.message });
    });
  });
  return { process, write: frameWriter(process.stdin!), ended, fed: false, cancelled: false };
}

/** Runs one film at a time. Unless it is cancelled, its process outlives the host and finishes what it got. */
export function fedJob() {
  let current: Run | null = null;
  /** Of a run that ended by itself with a failure; told once, by the next request. */
  let crash: Ended | null = null;

  function takeCrash(): Error | null {
    const told = crash && new Error(crashMessage(crash));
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
        crash = end;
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
        if (current === run) throw new Error(crashMessage({ ...end, code }), { cause: error });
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
      if (end.signal) throw new Error(crashMessage(end));
      if (!isWhole(end)) throw new Error(`${M('errFfmpegCode')}${end.code}\n${end.stderrTail}`);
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
