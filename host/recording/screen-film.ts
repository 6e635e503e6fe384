// Makes the film of a screen recording from the H.264 stream that the page's hardware encodes.
import { rm } from 'node:fs/promises';
import type { RecordingStart } from '../../common/bridge';
import { recordingJob } from '../ffmpeg/jobs';
import { fileSize } from '../files/paths';
import { fileExists } from '../files/read-files';
import { M } from '../texts';
import { mendFilm } from './mend-film';
import { streamArgs, wholeRate } from './stream-args';
import { tapeDelete } from './tapes';
import { checkRoom, newPart, soundBeside } from './unfinished';

/** What is smaller holds no picture. */
const FILM_BYTES = 1000;

/** Of the latest recording. */
let film = '';

export async function recStart({ fps, audioPath, soundTape }: RecordingStart): Promise<true> {
  await checkRoom();
  const path = await newPart('nagranie-ekranu', `-${wholeRate(fps)}.mp4`, soundTape);
  const sound = (await fileExists(audioPath)) ? audioPath : '';
  void recordingJob.start(streamArgs({ fps, audioPath: sound }, path));
  film = path;
  return true;
}

/** On a disk that gets full it rejects while the film can still be finished. */
export async function recData(data: Uint8Array): Promise<true> {
  if (recordingJob.isRunning()) await checkRoom();
  return recordingJob.write(data);
}

export async function recFinish(): Promise<string> {
  const path = film;
  film = '';
  try {
    // Its encoder was killed: the pictures that it had written are a film too.
    if (!(await recordingJob.finish())) return path && (await mendFilm(path));
    if ((await fileSize(path)) < FILM_BYTES) throw new Error(`${M('errFfmpegCode')}0${M('errEmptyFile')}`);
    return path;
  } catch (error) {
    // Pictures, as on a full disk, are tried again at the next start, with their sound.
    if ((await fileSize(path).catch(() => 0)) >= FILM_BYTES)
      throw new Error(`${(error as Error).message}\n${M('errRecordingKept')}`, { cause: error });
    for (const part of [path, soundBeside(path)]) await tapeDelete(part);
    throw error;
  }
}

export async function recCancel(): Promise<true> {
  if (recordingJob.isRunning()) {
    recordingJob.cancel();
    await rm(film, { force: true });
  }
  return true;
}
