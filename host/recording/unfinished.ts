// What is being recorded grows in a folder of its own, where no clean-up comes: after a crash it is still there.
import { randomUUID } from 'node:crypto';
import { mkdir } from 'node:fs/promises';
import { basename, join } from 'node:path';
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

const idOf = (path: string): string | undefined => /_([\da-f-]{36})/.exec(basename(path))?.[1];

/** Where the computer's sound lies that was recorded beside this film, if there was any. */
export const soundBeside = (film: string): string =>
  join(unfinishedFolder(), `dzwiek-komputera_${idOf(film)}.webm`);

/** A new path; the file isn't created. A film is known by the sound `beside` it. */
export async function newPart(part: RecordingPart, ending: string, beside = ''): Promise<string> {
  if (!RECORDING_PARTS.includes(part)) throw new Error(`nieznana część nagrania: ${part}`);
  await mkdir(unfinishedFolder(), { recursive: true });
  return join(unfinishedFolder(), `${part}_${idOf(beside) ?? randomUUID()}${ending}`);
}
