// Finds the cuts in a stretch of a film.
import type { SceneOptions } from '../common/bridge';
import { reportPercent, runFfmpeg } from './ffmpeg';
import { filtryBinarki, hasFilter } from './filters';
import { fileSize } from './paths';
import { scenyArgs, scenyZLogu } from './scene-args';
import { push } from './state';
import { M } from './texts';

const DETECTOR = 'scdet';

/** Seconds from `start`, ascending. */
export async function scenes({ filePath, czulosc, minScena, ...stretch }: SceneOptions): Promise<number[]> {
  await fileSize(filePath).catch(() => {
    throw new Error('sceny: brak pliku');
  });
  if (!hasFilter(await filtryBinarki(), DETECTOR)) throw new Error(M('errNoFilter') + DETECTOR);
  const start = Math.max(0, Number(stretch.start) || 0);
  const duration = Math.max(0, Number(stretch.duration) || 0);
  const log = await runFfmpeg(
    scenyArgs({ src: filePath, start, duration, czulosc }),
    reportPercent(duration, (pct) => push('sceneProgress', { pct })),
  );
  return scenyZLogu(log, duration, minScena);
}
