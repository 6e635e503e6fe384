// Runs ffmpeg and ffprobe to their end and tells how far they are.
import type { ChildProcess } from 'node:child_process';
import { BRAK_MIEJSCA_RE } from '../../common/disk-full';
import { toolPath, type Tool } from '../../desktop/find-program';
import { startTool } from '../../desktop/ffmpeg/tools';
import { atExit } from '../../desktop/at-exit';
import { M } from '../texts';

/** ffmpeg states the reason of a failure at the end of its log. */
const REASON_LENGTH = 2000;
/** On a disk that is full only at the very end ffmpeg leaves a broken file, and the exit code 0. */
export const UNFINISHED = /^(\[[^\]]*\] )?Error (writing trailer|closing file)/m;

interface Run {
  /** A tool that prints more characters is stopped. */
  maxOutput?: number;
  /** Of a log that gets twice as long, only so many characters at its end are kept. */
  maxLog?: number;
  timeoutMs?: number;
  onStderr?: (text: string) => void;
  onSpawn?: (process: ChildProcess) => void;
}

interface Ended {
  /** Null when the process was killed, by this signal. */
  code: number | null;
  signal: NodeJS.Signals | null;
  output: string;
  log: string;
}

/** Rejects only when the tool can't be started. It ends with the host, as nobody would find what it makes. */
export function runTool(tool: Tool, args: string[], run: Run = {}): Promise<Ended> {
  const { maxOutput = Infinity, maxLog = Infinity, timeoutMs, onStderr, onSpawn } = run;
  return new Promise((resolve, reject) => {
    const child = startTool(tool, args, { timeout: timeoutMs, killSignal: 'SIGKILL' });
    const kill = () => child.kill('SIGKILL');
    const release = atExit(kill);
    const ended: Ended = { code: null, signal: null, output: '', log: '' };
    child.on('error', (error) => {
      release();
      reject(error);
    });
    child.on('close', (code, signal) => {
      release();
      resolve({ ...ended, code, signal });
    });
    try {
      onSpawn?.(child);
    } catch (error) {
      console.error(error);
    }
    child.stdout!.setEncoding('utf8').on('data', (text: string) => {
      if (ended.output.length + text.length > maxOutput) kill();
      else ended.output += text;
    });
    child.stderr!.setEncoding('utf8').on('data', (text: string) => {
      ended.log += text;
      if (ended.log.length > 2 * maxLog) ended.log = ended.log.slice(-maxLog);
      onStderr?.(text);
    });
  });
}

async function runWhole(args: string[], run?: Run): Promise<Ended> {
  if (!toolPath('ffmpeg')) throw new Error(M('errFfmpegMissing'));
  const ended = await runTool('ffmpeg', args, run);
  if (ended.code === 0 && !UNFINISHED.test(ended.log)) return ended;
  // Statistics follow the line that says so, which would be lost among them.
  if (BRAK_MIEJSCA_RE.test(ended.log)) throw Object.assign(new Error(M('errDiskFull')), { code: 'ENOSPC' });
  // The log of a killed run ends anywhere.
  if (ended.signal) throw new Error(M('errFfmpegCode') + ended.signal);
  throw new Error(`${M('errFfmpegCode')}${ended.code}\n${ended.log.slice(-REASON_LENGTH)}`);
}

/**
 * Answers ffmpeg's log, whole without `maxLog`. Whoever wants to cancel keeps the process from `onSpawn` and kills it
 * with SIGKILL; the run then rejects like any failed one.
 */
export async function runFfmpeg(
  args: string[],
  onStderr?: (text: string) => void,
  onSpawn?: (process: ChildProcess) => void,
  maxLog?: number,
): Promise<string> {
  return (await runWhole(args, { onStderr, onSpawn, maxLog })).log;
}

/** Answers what ffmpeg printed, for measurements. */
export async function runFfmpegOut(args: string[]): Promise<string> {
  return (await runWhole(args)).output;
}

/** Seconds of the output that are done, by the latest news in a piece of ffmpeg's log; null when it tells none. */
export function secondsDone(log: string): number | null {
  const time = [...log.matchAll(/time=(\d+):(\d+):([\d.]+)/g)].at(-1);
  return time ? Number(time[1]) * 3600 + Number(time[2]) * 60 + Number(time[3]) : null;
}
