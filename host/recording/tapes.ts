// Files that grow while the page's recorders run: what has been recorded is on the disk a moment later.
import { open, rm, type FileHandle } from 'node:fs/promises';
import type { RecordingPart } from '../../common/bridge';
import { checkRoom, isUnfinished, newPart } from './unfinished';

const running = new Map<string, FileHandle>();

/** Answers the file's path, by which the others know it. */
export async function tapeBegin(part: RecordingPart): Promise<string> {
  await checkRoom();
  const path = await newPart(part, '.webm');
  running.set(path, await open(path, 'wx'));
  return path;
}

/** What is on the tape stays there when no more can be written. */
export async function tapeWrite(path: string, data: Uint8Array): Promise<true> {
  await checkRoom();
  const tape = running.get(path);
  if (!tape) throw new Error(`taśma nie jest nagrywana: ${path}`);
  await tape.writeFile(data);
  return true;
}

export async function tapeEnd(path: string): Promise<true> {
  const tape = running.get(path);
  running.delete(path);
  await tape?.close();
  return true;
}

/** For what is stored in another form, or too short to keep. */
export async function tapeDelete(path: string): Promise<true> {
  if (isUnfinished(path)) {
    await tapeEnd(path);
    await rm(path, { force: true });
  }
  return true;
}

/** The page that recorded them is gone. */
export const endTapes = (): Promise<unknown> => Promise.all([...running.keys()].map(tapeEnd));
