// Finds the cuts in a stretch of a film.
import type { SceneOptions } from '../../common/bridge';
import { filtryBinarki, hasFilter } from '../ffmpeg/filters';
import { ffmpegStep, longJob, type Step } from '../ffmpeg/long-job';
import { fileSize } from '../files/paths';
import { otherTracksOff } from '../sources/heard-track';
import { scenyArgs, scenyZLogu } from './scene-args';
import { M } from '../texts';

/**
 * The name of the filter that `scenyArgs` puts into its command; the error message ends with it.
 */
const DETECTOR = 'scdet';

/** Seconds from `start`, ascending. */
export const scenes = (options: SceneOptions): Promise<number[]> =>
  longJob('clip', options.filePath, (step) => find(options, step));

async function find(
  { filePath, czulosc, minScena, ...stretch }: SceneOptions,
  step: Step,
): Promise<number[]> {
  // Whatever the reason for the failure, the caller gets one message, and ffmpeg is not started.
  await fileSize(filePath).catch(() => {
    throw new Error(M('errScenesNoFile'));
  });
  if (!hasFilter(await filtryBinarki(), DETECTOR)) throw new Error(M('errNoFilter') + DETECTOR);
  // Missing or unreadable numbers become 0, negative ones too. A duration of 0 leaves the end
  // open: `scenyZLogu` then drops no cut for lying near it.
  const start = Math.max(0, Number(stretch.start) || 0);
  const duration = Math.max(0, Number(stretch.duration) || 0);
  const tracks = await otherTracksOff(filePath);
  const args = scenyArgs({ src: filePath, tracks, start, duration, czulosc });
  // The cuts are read from this log, so `scenyArgs` must keep its level at info.
  const log = await ffmpegStep(step, args, duration);
  return scenyZLogu(log, duration, minScena);
}
