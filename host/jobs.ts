// The long jobs that the page feeds or stops: the export, its working copies and the screen recording.
import type { ChildProcess } from 'node:child_process';
import { fedJob } from './fed-job';

export const exportJob = fedJob();
export const recordingJob = fedJob();

const kopieProcesy = new Set<ChildProcess>();

/** Counts the cancels. A request for a working copy is cancelled when this has changed since it began. */
export let kopieAnulowane = 0;

/** For `onSpawn` of every ffmpeg that makes a working copy. */
export function sledzKopie(process: ChildProcess): void {
  kopieProcesy.add(process);
  process.on('close', () => kopieProcesy.delete(process));
}

export function workCopyCancel(): true {
  kopieAnulowane++;
  for (const process of kopieProcesy) process.kill('SIGKILL');
  kopieProcesy.clear();
  return true;
}
