// What is being recorded grows in a folder of its own, where no clean-up comes: after a crash it is still there.
import { randomUUID } from 'node:crypto';
import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { RECORDING_PARTS, type RecordingPart } from '../../common/export-records';
import { wolneMiejsce } from '../files/free-space';
import { isInside } from '../files/paths';
import { state } from '../state';
import { M } from '../texts';

/** Bytes that a recording leaves free: it needs some to become a whole film, and the project some to be saved. */
const RESERVE = 100 * 1024 * 1024;

export const unfinishedFolder = (): string => join(state.dataFolder, 'recordings', 'unfinished');

export const isUnfinished = (path: string): boolean => isInside(path, unfinishedFolder());

/** Rejects while there still is room to end what is being recorded. */
export async function checkRoom(): Promise<void> {
  const { free } = await wolneMiejsce(state.dataFolder);
  if (free !== null && free < RESERVE) throw new Error(M('errDiskFull'));
}

/** A new path; the file isn't created. */
export async function newPart(part: RecordingPart, ending: string): Promise<string> {
  if (!RECORDING_PARTS.includes(part)) throw new Error(`nieznana część nagrania: ${part}`);
  await mkdir(unfinishedFolder(), { recursive: true });
  return join(unfinishedFolder(), `${part}_${randomUUID()}${ending}`);
}
