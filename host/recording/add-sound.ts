// Joins the computer's sound to the film of a screen recording, once both are whole.
import { rm } from 'node:fs/promises';
import type { RecordingSound } from '../../common/bridge';
import { mfAudioArgs } from '../ffmpeg/encoders';
import { runFfmpeg } from '../ffmpeg/ffmpeg';
import { fileExists } from '../files/read-files';
import { wTemp } from '../files/temp-files';
import { workFile } from '../files/work-file';
import { M } from '../texts';
import { isUnfinished, newPart } from './unfinished';

const soundArgs = (film: string, sound: string): string[] => [
  '-y',
  '-i',
  film,
  '-i',
  sound,
  ...'-map 0:v:0 -map 1:a:0 -c:v copy'.split(' '),
  ...mfAudioArgs(),
  '-movflags',
  '+faststart',
];

/** Takes the place of the silent film when that is our own. The sound's file stays. */
export async function recAddSound({ videoPath, audioPath }: RecordingSound): Promise<string> {
  if (!(await fileExists(videoPath))) throw new Error(M('errExportNotRunning'));
  if (!(await fileExists(audioPath))) return videoPath;
  const path = await workFile(await newPart('nagranie-ekranu', '.mp4'), (part) =>
    runFfmpeg([...soundArgs(videoPath, audioPath), part]),
  );
  if (isUnfinished(videoPath) || wTemp(videoPath)) await rm(videoPath, { force: true }).catch(() => {});
  return path;
}
