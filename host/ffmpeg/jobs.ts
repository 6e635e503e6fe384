// The long jobs that the page feeds or stops: the export, its working copies and the screen recording.
import type { ChildProcess } from 'node:child_process';
import { fedJob } from './fed-job';

export const exportJob = fedJob();
export const recordingJob = fedJob();

const kopieProcesy = new Set<ChildProcess>();

/** Counts the cancels. A request for a working copy or a sound is cancelled when this has changed since it began. */
export let kopieAnulowane = 0;

/** For every ffmpeg that prepares an export; `cancelsBefore` is `kopieAnulowane` of the time when the request came. */
export function sledzKopie(process: ChildProcess, cancelsBefore = kopieAnulowane): void {
  // A cancel that came just before it found no process.
  if (kopieAnulowane !== cancelsBefore) process.kill('SIGKILL');
  kopieProcesy.add(process);
  process.on('close', () => kopieProcesy.delete(process));
}

export function workCopyCancel(): true {
  kopieAnulowane++;
  for (const process of kopieProcesy) process.kill('SIGKILL');
  kopieProcesy.clear();
  return true;
}
