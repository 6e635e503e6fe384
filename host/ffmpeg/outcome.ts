// How a run of ffmpeg ended, and what the user is told when it failed: a sentence, then what ffmpeg itself says of it.
import { BRAK_MIEJSCA_RE } from '../../common/disk-full';
import { M } from '../texts';

export interface Outcome {
  /** Null when it was ended by this signal; a text when the system refused to start it, or to feed it. */
  code: number | string | null;
  signal: string | null;
  /** Its end is enough: there ffmpeg states the reason. */
  log: string;
}

/** On a disk that is full only at the very end ffmpeg leaves a broken file, and the exit code 0. */
const UNFINISHED = /^(\[[^\]]*\] )?Error (writing trailer|closing file)/m;

export const isWhole = ({ code, log }: Outcome): boolean => code === 0 && !UNFINISHED.test(log);

/** How far it is, which it tells again and again until nothing else is left at the log's end. */
const PROGRESS = /^(frame|size)=.*[\r\n]+/gm;

export const withoutProgress = (log: string): string => log.replace(PROGRESS, '');

/** What ffmpeg tells of itself, of its input and output, and of encoders that work. */
const CHATTER =
  /^(\s|$|(frame|size|video)[=:]|ffmpeg version |Conversion failed|Error initializing output stream \S+ -- $|Input #|Output #|Stream mapping:|Press \[q\]|Svt\[info\]|\[libx264 @ \w+\] (using|profile|264 - ))/;
const DETAILS_LENGTH = 2000;

const details = (log: string): string =>
  log
    .split(/[\r\n]+/)
    .filter((line) => !CHATTER.test(line))
    .join('\n')
    .slice(-DETAILS_LENGTH);

/** For a run that isn't whole; `args` are ffmpeg's. The first line of the message is the sentence. */
export function failure({ code, signal, log }: Outcome, args: string[]): Error {
  // Where it was full, statistics follow the line that says so.
  if (BRAK_MIEJSCA_RE.test(log)) return Object.assign(new Error(M('errDiskFull')), { code: 'ENOSPC' });
  const sentence = signal ? crash(signal, args) : M('errFfmpegCode') + code;
  return new Error([sentence, details(log)].filter(Boolean).join('\n'));
}

const crash = (signal: string, args: string[]): string =>
  M('errFfmpegSignal') +
  signal +
  M('errEncoderCrashed') +
  (args.includes('libsvtav1') ? M('errNoAv1Here') : '');
