// Finds the cuts in a stretch of a film.
import type { SceneOptions } from '../../common/bridge';
import { clipJobs } from './clip-jobs';
import { reportPercent, runFfmpeg } from '../ffmpeg/ffmpeg';
import { filtryBinarki, hasFilter } from '../ffmpeg/filters';
import { fileSize } from '../files/paths';
import { scenyArgs, scenyZLogu } from './scene-args';
import { push } from '../state';
import { killedBy } from '../ffmpeg/stoppable';
import { M } from '../texts';

const DETECTOR = 'scdet';

/** Seconds from `start`, ascending. */
export const scenes = (options: SceneOptions): Promise<number[]> =>
  clipJobs.run((signal) => find(options, signal));

async function find(
  { filePath, czulosc, minScena, ...stretch }: SceneOptions,
  signal: AbortSignal,
): Promise<number[]> {
  await fileSize(filePath).catch(() => {
    throw new Error('sceny: brak pliku');
  });
  if (!hasFilter(await filtryBinarki(), DETECTOR)) throw new Error(M('errNoFilter') + DETECTOR);
  const start = Math.max(0, Number(stretch.start) || 0);
  const duration = Math.max(0, Number(stretch.duration) || 0);
  const log = await runFfmpeg(
    scenyArgs({ src: filePath, start, duration, czulosc }),
    reportPercent(duration, (pct) => push('sceneProgress', { pct })),
    killedBy(signal),
  );
  return scenyZLogu(log, duration, minScena);
}
