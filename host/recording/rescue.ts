// Stores what was being recorded when the page or the whole program crashed.
import { readdir, stat } from 'node:fs/promises';
import { basename, extname, join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import type { RecordingPart } from '../../common/bridge';
import { recordingJob } from '../ffmpeg/jobs';
import { fileSize } from '../files/paths';
import { saveRecording } from '../projects/save-recording';
import { probe } from '../sources/probe';
import { recAddSound } from './add-sound';
import { mendFilm } from './mend-film';
import { endTapes, tapeDelete } from './tapes';
import { soundBeside, unfinishedFolder } from './unfinished';

/** An ffmpeg that has outlived the program writes more often while it finishes its film. */
const SILENCE_MS = 3000;
const LOOK_MS = 300;
/** Less is no recording. */
const KEPT_BYTES = 2000;

let left: Promise<string[]> = Promise.resolve([]);

/** For a page that begins: what the one before it recorded ends here. */
export function endRecordings(): void {
  left = Promise.allSettled([recordingJob.finish(), endTapes()]).then(async () => {
    const names = await readdir(unfinishedFolder()).catch(() => []);
    return names.map((name) => join(unfinishedFolder(), name));
  });
}

const partOf = (path: string) => basename(path).split('_', 1)[0] as RecordingPart;

async function isWhole(path: string): Promise<boolean> {
  while (!(await probe(path))) {
    const { mtimeMs } = await stat(path);
    if (Date.now() - mtimeMs > SILENCE_MS) return false;
    await sleep(LOOK_MS);
  }
  return true;
}

const wholeFilm = async (path: string): Promise<string> => ((await isWhole(path)) ? path : mendFilm(path));

/** The sound that was recorded beside the film comes into it; where that fails, both are kept. */
async function withSound(film: string): Promise<string> {
  const sound = soundBeside(film);
  const path = await recAddSound({ videoPath: film, audioPath: sound }).catch(() => film);
  if (path !== film) await tapeDelete(sound);
  return path;
}

/** What can't be stored stays for the next start. */
export async function rescueRecordings(): Promise<string[]> {
  const files = await left;
  left = Promise.resolve([]);
  const stored: string[] = [];
  // Films come first, and take their sound along.
  for (const path of files.sort((a, b) => extname(a).localeCompare(extname(b)))) {
    try {
      // Already in its film, begun a moment before the crash, or half of what can be made again.
      if (basename(path).startsWith('.') || (await fileSize(path).catch(() => 0)) < KEPT_BYTES) {
        await tapeDelete(path);
        continue;
      }
      const whole = extname(path) === '.mp4' ? await withSound(await wholeFilm(path)) : path;
      const base = partOf(path);
      stored.push(await saveRecording({ srcPath: whole, ext: extname(whole), base, projectPath: null }));
    } catch (error) {
      console.warn(`recording ${path}:`, error);
    }
  }
  return stored;
}
