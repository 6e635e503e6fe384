// WAV files of the user's sounds, whole or a stretch of them, with or without their noise.
import type { ChildProcess } from 'node:child_process';
import type { AudioPrepareOptions, AudioSegmentOptions, SoundSegment } from '../../common/bridge';
import { denoiseFilter, denoiseMode } from './denoise-filters';
import { runFfmpeg, secondsDone } from '../ffmpeg/ffmpeg';
import { kopieAnulowane, sledzKopie } from '../ffmpeg/jobs';
import { preparedSound, START_ALIGNMENT } from './prepared-sound';
import { WHOLE, type Range } from './sound-levels';
import { push } from '../state';
import { stereoFilter } from '../sources/stereo-mix';
import { stretchArgs } from '../ffmpeg/stretch-args';

/** Seconds. No player takes a file without samples, which a stretch after the sound's end would give. */
const SHORTEST = 0.05;

function prepare(
  { filePath, denoise }: AudioPrepareOptions,
  job: string,
  range: Range,
  onStderr?: (log: string) => void,
  onSpawn?: (process: ChildProcess) => void,
): Promise<string> {
  const mode = denoiseMode(denoise);
  return preparedSound(filePath, `${job}|${mode ? `dn:${mode}` : 'raw'}`, '.wav', async (input, part) => {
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
    await runFfmpeg([...stretch, ...wav], mode ? onStderr : undefined, onSpawn);
  });
}

export const audioPrepare = (o: AudioPrepareOptions): Promise<string> => prepare(o, 'v3', WHOLE);

export async function audioSegment(o: AudioSegmentOptions): Promise<SoundSegment> {
  const ss = Math.max(0, Number(o.ss) || 0);
  const t = Math.max(SHORTEST, Number(o.t) || 0);
  const report = (log: string) => {
    const done = secondsDone(log);
    if (done !== null) push('denoiseProgress', { pct: Math.min(99, (done / t) * 100) });
  };
  const cancelsBefore = kopieAnulowane;
  const onSpawn = (process: ChildProcess) => sledzKopie(process, cancelsBefore);
  const job = `seg1|${ss.toFixed(3)}|${t.toFixed(3)}`;
  const path = await prepare(o, job, { ss, t }, report, o.forExport ? onSpawn : undefined);
  return { path, ss, t };
}
