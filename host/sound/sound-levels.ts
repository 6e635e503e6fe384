// How loud stretches of a recording are: for normalisation, and for the settings of noise removal.
import type { SoundLevels } from '../../common/bridge';
import { runFfmpeg, runFfmpegOut } from '../ffmpeg/ffmpeg';
import { heardStretch } from '../sources/heard-track';
import { fileExists } from '../files/read-files';

/** Seconds of the source. */
export interface Range {
  ss: number;
  t: number;
}

/** No more is listened to for the settings of a filter. */
const LISTEN_MAX = 240;
const LEVELS_MIN = 8;
const THRESHOLD_USUAL = 0.02;

export const WHOLE: Range = { ss: 0, t: 0 };

/** dB of each piece of the sound as the filters before it hand it on, in order; -Infinity for digital silence. */
export async function pieceLevels(file: string, preFilter: string, { ss, t }: Range): Promise<number[]> {
  const measure = 'astats=metadata=1:reset=1,ametadata=print:key=lavfi.astats.Overall.RMS_level:file=-';
  const output = await runFfmpegOut([
    '-v',
    'error',
    ...(await heardStretch(file, ss, t > 0 ? Math.min(LISTEN_MAX, t) : LISTEN_MAX)),
    '-vn',
    '-af',
    [preFilter, measure].filter(Boolean).join(','),
    '-f',
    'null',
    '-',
  ]);
  return Array.from(output.matchAll(/RMS_level=(\S+)/g), ([, level]) =>
    Number.isFinite(Number(level)) ? Number(level) : -Infinity,
  );
}

/** The pauses between the words and the speech, in dB; null when there is too little sound. */
export function floorAndSpeech(levels: number[]): { floor: number; speech: number } | null {
  const sorted = levels.filter(Number.isFinite).sort((a, b) => a - b);
  if (sorted.length < LEVELS_MIN) return null;
  const at = (part: number) => sorted[Math.floor(sorted.length * part)];
  return { floor: at(0.1), speech: at(0.9) };
}

export const measureLevels = async (file: string, preFilter: string, range: Range) =>
  floorAndSpeech(await pieceLevels(file, preFilter, range));

/** Linear: above the pauses, and well below the speech. */
export function thresholdBetween({ floor, speech }: { floor: number; speech: number }): number {
  const between = floor + 0.6 * Math.max(0, speech - floor);
  const level = Math.max(floor + 3, Math.min(between, speech - 8));
  return Math.min(0.5, Math.max(0.002, 10 ** (level / 20)));
}

export async function gateThreshold(file: string, preFilter: string, range: Range): Promise<number> {
  try {
    const levels = await measureLevels(file, preFilter, range);
    return levels ? thresholdBetween(levels) : THRESHOLD_USUAL;
  } catch (error) {
    console.warn('pomiar poziomu do bramki:', (error as Error).message);
    return THRESHOLD_USUAL;
  }
}

/** Null when the file can't be read or has no sound. */
export async function audioLevels(path: string, range?: Partial<Range>): Promise<SoundLevels | null> {
  if (!(await fileExists(path))) return null;
  const input = await heardStretch(path, Number(range?.ss) || 0, Number(range?.t) || 0);
  try {
    const log = await runFfmpeg([...input, ...'-vn -af volumedetect -f null -'.split(' ')]);
    const read = (name: string) => {
      const found = new RegExp(`${name}: *(-?[\\d.]+) dB`).exec(log);
      return found && Number(found[1]);
    };
    return { maxVolume: read('max_volume'), meanVolume: read('mean_volume') };
  } catch {
    return null;
  }
}
