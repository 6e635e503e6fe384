// Sounds that are made from the user's files once and found again, also after the next start.
import { audioCache } from './audio-cache';
import { otherTracksOff } from '../sources/heard-track';
import { tempFile } from '../files/temp-files';
import { M } from '../texts';
import { workFile } from '../files/work-file';

/** Sample 0 is second 0 of what is read, also where its sound begins later; gaps stay as long as they are. */
export const START_ALIGNMENT = 'aresample=async=1:first_pts=0';

/** A file that isn't larger holds no sound. */
const HEADER_BYTES = 80;

export type Make = (input: string[], partPath: string) => Promise<unknown>;

const running = new Map<string, Promise<string>>();

/**
 * Answers the path of what `make` writes with the input of ffmpeg that it is given. `job` says what it is; requests for
 * the same thing share one run, as long as the source doesn't change. Those of an export have their own: cancelling it
 * ends them, and nothing else.
 */
export async function preparedSound(
  source: string,
  job: string,
  ending: '.wav' | '.raw',
  make: Make,
  forExport = false,
): Promise<string> {
  const key = [source, await audioCache.stamp(source), job, forExport].join('|');
  const known = running.get(key);
  if (known) return known;
  const run = findOrMake(source, job, ending, make).finally(() => running.delete(key));
  running.set(key, run);
  return run;
}

async function findOrMake(source: string, job: string, ending: string, make: Make): Promise<string> {
  const tracks = await otherTracksOff(source);
  const fullJob = [job, ...tracks].join('|');
  const known = await audioCache.get(source, fullJob);
  if (known) return known;
  const st = await audioCache.stamp(source);
  if (st === null) throw new Error(M('errNoFile') + source);
  const out = await workFile(tempFile(ending), (part) => make([...tracks, '-i', source], part), HEADER_BYTES);
  await audioCache.set(source, fullJob, out, st);
  return out;
}
