// Makes the exported film of the pictures that the page sends.
import { availableParallelism } from 'node:os';
import { isAbsolute } from 'node:path';
import type { ExportOptions } from '../../common/bridge';
import { orderedFrames } from '../../desktop/ffmpeg/frame-order';
import { nameSafely } from '../../desktop/safe-write';
import { buildExportArgs } from './export-args';
import { ivfWriter } from './ivf';
import { exportJob } from '../ffmpeg/jobs';
import { fileExists } from '../files/read-files';
import { push } from '../state';
import { svtHasSsimTune } from '../ffmpeg/svt-tune';
import { M } from '../texts';
import { checkPlace, explain } from '../files/user-file';
import { partPath } from '../files/work-file';

const newFrames = () => orderedFrames(async (jpeg) => void (await exportJob.write(jpeg)));

/** The latest export. */
let film = {
  outPath: '',
  /** JPEGs that the page encodes side by side. */
  frames: newFrames(),
  /** What ffmpeg gets for a chunk of the page. */
  wrap: (chunk: Uint8Array): Uint8Array => chunk,
};

/** The film stands beside its place, as "name.part.mp4", until it is whole: an older one is replaced only then. */
export async function exportStart(o: ExportOptions): Promise<true> {
  const { outPath, audioPath, mode, format, width, height } = o;
  if (!isAbsolute(outPath) || !/\.mp4$/i.test(outPath))
    throw new Error(`to nie jest miejsce na film: ${outPath}`);
  await checkPlace(outPath);
  const fps = Number(o.fps);
  const args = buildExportArgs({
    ...o,
    fps,
    outPath: partPath(outPath),
    hasAudio: audioPath !== null && (await fileExists(audioPath)),
    cpuCount: availableParallelism(),
    svtSsimTune: format === 'av1' && (mode === 'sw' || mode === 'av1h264') && (await svtHasSsimTune()),
  });
  exportJob.start(args, (text) => push('exportLog', text));
  film = {
    outPath,
    frames: newFrames(),
    wrap: mode === 'av1hw' ? ivfWriter({ width, height, fps }) : (chunk) => chunk,
  };
  return true;
}

export const exportFrame = (data: Uint8Array): Promise<true> => exportJob.write(film.wrap(data));

/** Answers when ffmpeg has taken this frame and all before it. */
export const jpegFrame = (n: number, jpeg: Uint8Array): Promise<void> => film.frames.add(n, jpeg);

export async function exportFinish(): Promise<boolean> {
  const { outPath } = film;
  if (!(await exportJob.finish())) return false;
  const part = partPath(outPath);
  await nameSafely(part, outPath).catch((error: unknown) => {
    // The film is whole, only not at its place.
    throw new Error(`${(explain(error) as Error).message}\n${part}`, { cause: error });
  });
  return true;
}

export function exportCancel(): true {
  exportJob.cancel();
  // Some may wait for one that will never come.
  film.frames.stop(new Error(M('errExportNotRunning')));
  return true;
}
