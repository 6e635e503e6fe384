// Runs ffmpeg and ffprobe to their end and tells how far they are.
import type { ChildProcess } from 'node:child_process';
import { isAbsolute } from 'node:path';
import { toolPath, type Tool } from '../../desktop/find-program';
import { startTool } from '../../desktop/ffmpeg/tools';
import { whileAnswering } from '../../desktop/silent-drives';
import { atExit } from '../../desktop/at-exit';
import { failure, isWhole } from './outcome';
import { M } from '../texts';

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

/**
 * Rejects only when the tool can't be started, or its input's drive falls silent: then not even the system can end it before
 * the drive is back. It ends with the host, as nobody would find what it makes.
 */
export function runTool(tool: Tool, args: string[], run?: Run): Promise<Ended> {
  // Of the joined files of a DVD the first.
  const input = args[args.indexOf('-i') + 1].replace(/^concat:([^|]*).*/, '$1');
  return isAbsolute(input)
    ? whileAnswering(input, (signal) => start(tool, args, run, signal))
    : start(tool, args, run);
}

function start(tool: Tool, args: string[], run: Run = {}, signal?: AbortSignal): Promise<Ended> {
  const { maxOutput = Infinity, maxLog = Infinity, timeoutMs, onStderr, onSpawn } = run;
  return new Promise((resolve, reject) => {
    const child = startTool(tool, args, { timeout: timeoutMs, killSignal: 'SIGKILL' });
    const kill = () => child.kill('SIGKILL');
    signal?.addEventListener('abort', kill);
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
  if (isWhole(ended)) return ended;
  throw failure(ended, args);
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
