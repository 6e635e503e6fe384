// Makes the exported film of the pictures that the page sends.
import { availableParallelism } from 'node:os';
import { dirname, isAbsolute } from 'node:path';
import type { DrawnFrame, ExportOptions } from '../../common/bridge';
import { orderedFrames } from '../../desktop/ffmpeg/frame-order';
import { atExit } from '../../desktop/at-exit';
import { removeRests } from '../../desktop/safe-write';
import { buildExportArgs } from './export-args';
import { ivfWriter } from './ivf';
import { exportJob } from '../ffmpeg/jobs';
import { fileExists } from '../files/read-files';
import { push, state } from '../state';
import { svtHasSsimTune } from '../ffmpeg/svt-tune';
import { M } from '../texts';
import { writeUserFile } from '../files/user-file';

function newFrames() {
  let before: Promise<unknown> = Promise.resolve();
  const frames = orderedFrames(async (frame: DrawnFrame) => {
    // Meanwhile ffmpeg takes the one before.
    const bytes = 'file' in frame ? await state.shared!.read(frame) : frame;
    await before;
    before = exportJob.write(bytes);
    // Met by the next frame, or by the end of the film.
    before.catch(() => {});
  });
  /** Rejects when ffmpeg could not take the last one. */
  return { ...frames, written: () => before };
}

/** The latest export. */
let film = {
  /** Settles when the film is at its place, or nothing is left of it. */
  written: Promise.resolve(),
  stop: new AbortController(),
  /** Drawn frames, which the page makes side by side. */
  frames: newFrames(),
  /** What ffmpeg gets for a chunk of the page. */
  wrap: (chunk: Uint8Array): Uint8Array => chunk,
};

/** Where the last film was to lie. */
const FOLDER_KEY = 'zx-last-film-folder';

/** An export that was killed together with the program leaves its unfinished film, hidden and often large. */
export async function removeExportRests(): Promise<void> {
  const folder = state.settings?.get(FOLDER_KEY);
  if (folder) await removeRests(folder);
}

/** Answers when ffmpeg waits for the first frame. */
export async function exportStart(o: ExportOptions): Promise<true> {
  const { outPath, audioPath, mode, format } = o;
  if (!isAbsolute(outPath) || !/\.mp4$/i.test(outPath)) throw new Error(M('errNoFilmPlace') + outPath);
  // A text could hold options of ffmpeg.
  const [width, height, fps] = [o.width, o.height, o.fps].map(Number);
  if (![width, height].every((side) => Number.isInteger(side) && side > 0))
    throw new Error(`eksport: to nie jest rozmiar filmu: ${o.width} × ${o.height}`);
  const args = {
    ...o,
    width,
    height,
    fps,
    hasAudio: audioPath !== null && (await fileExists(audioPath)),
    cpuCount: availableParallelism(),
    svtSsimTune: format === 'av1' && (mode === 'sw' || mode === 'av1h264') && (await svtHasSsimTune()),
  };
  state.settings?.set(FOLDER_KEY, dirname(outPath));
  const stop = new AbortController();
  let started = () => {};
  const hasStarted = new Promise<void>((resolve) => (started = resolve));
  const make = async (temporary: string) => {
    const ended = exportJob.start(buildExportArgs({ ...args, outPath: temporary }), (text) =>
      push('exportLog', text),
    );
    started();
    // Nobody would find what it goes on writing.
    const release = atExit(exportJob.cancel);
    const isWhole = await ended;
    release();
    if (!isWhole) throw new Error(M('errExportNotRunning'));
  };
  const written = writeUserFile(outPath, make, stop.signal);
  // Without a place, or while another film is made, it never starts.
  await Promise.race([hasStarted, written]);
  film = {
    written,
    stop,
    frames: newFrames(),
    wrap: mode === 'av1hw' ? ivfWriter({ width, height, fps }) : (chunk) => chunk,
  };
  return true;
}

export const exportFrame = (data: Uint8Array): Promise<true> => exportJob.write(film.wrap(data));

/** Answers when this frame has been read and ffmpeg has taken all before it. */
export const drawnFrame = (n: number, frame: DrawnFrame): Promise<void> => film.frames.add(n, frame);

export async function exportFinish(): Promise<boolean> {
  if (film.stop.signal.aborted) return false;
  // Why a job ended is told only once.
  await film.frames.written();
  if (!(await exportJob.finish())) return false;
  state.shared?.close();
  await film.written;
  return true;
}

export function exportCancel(): true {
  film.stop.abort(new Error('cancelled'));
  exportJob.cancel();
  // Some may wait for one that will never come.
  film.frames.stop(new Error(M('errExportNotRunning')));
  state.shared?.close();
  return true;
}
