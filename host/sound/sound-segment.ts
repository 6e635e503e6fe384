// WAV files of the user's sounds, whole or a stretch of them, with or without their noise.
import type { AudioPrepareOptions, AudioSegmentOptions, SoundSegment } from '../../common/bridge';
import { denoiseFilter, denoiseMode } from './denoise-filters';
import { ffmpegStep, longJob, type Step } from '../ffmpeg/long-job';
import { preparedSound, START_ALIGNMENT, type Make } from './prepared-sound';
import { WHOLE, type Range } from './sound-levels';
import { stereoFilter } from '../sources/stereo-mix';
import { stretchArgs } from '../ffmpeg/stretch-args';

/** Seconds. No player takes a file without samples, which a stretch after the sound's end would give. */
const SHORTEST = 0.05;

function prepare(
  { filePath, denoise, forExport }: AudioPrepareOptions & Pick<AudioSegmentOptions, 'forExport'>,
  job: string,
  range: Range,
  step: Step,
): Promise<string> {
  const mode = denoiseMode(denoise);
  const make: Make = async (input, part) => {
    const filter = [
      START_ALIGNMENT,
      mode && (await denoiseFilter(mode, filePath, range)),
      `apad=whole_dur=${SHORTEST}`,
      await stereoFilter(filePath),
    ]
      .filter(Boolean)
      .join(',');
    const stretch = ['-y', ...stretchArgs(range.ss, range.t), ...input];
    const wav = ['-vn', '-sn', '-dn', '-af', filter, '-ar', '48000', '-ac', '2', '-c:a', 'pcm_s16le', part];
    // A plain sound is there at once, and an export tells how far its copies are.
    await ffmpegStep(step, [...stretch, ...wav], mode && !forExport ? range.t : 0);
  };
  return preparedSound(filePath, `${job}|${mode ? `dn:${mode}` : 'raw'}`, '.wav', make, forExport);
}

export const audioPrepare = (o: AudioPrepareOptions): Promise<string> =>
  longJob('sound', o.filePath, (step) => prepare(o, 'v3', WHOLE, step));

export async function audioSegment(o: AudioSegmentOptions): Promise<SoundSegment> {
  const ss = Math.max(0, Number(o.ss) || 0);
  const t = Math.max(SHORTEST, Number(o.t) || 0);
  const job = `seg1|${ss.toFixed(3)}|${t.toFixed(3)}`;
  const path = await longJob(o.forExport ? 'exportSource' : 'sound', o.filePath, (step) =>
    prepare(o, job, { ss, t }, step),
  );
  return { path, ss, t };
}
