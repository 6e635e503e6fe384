// Asks about files, some of which lie on drives that never answer: a network's that is gone, a disk that hangs.
import type { Dirent, Stats } from 'node:fs';
import { lstat, open, readdir, stat } from 'node:fs/promises';
import { dirname } from 'node:path';
import { distantDrive } from './distant-drives';

/** Milliseconds within which also a disk answers that has to wake up. */
export const SILENCE_MS = 15_000;

/** The error's code, which some systems give by themselves. */
export const SILENT = 'ETIMEDOUT';

export const isSilent = (error: unknown): boolean => (error as NodeJS.ErrnoException).code === SILENT;

let changed = (_isBack: boolean): void => {};
/** For when a drive is given up, and when it is back. */
export const onDrivesChanged = (f: typeof changed): void => void (changed = f);

interface Place {
  /** Questions that wait while another one is asked there. */
  waiting: { begin: () => void; giveUp: (error: Error) => void }[];
  /** That one has had no answer in time. */
  silence?: Error;
}

/** Where something is being asked. */
const places = new Map<string, Place>();

/** A folder, or one of ten parts of a distant drive: with all its folders it would hold too many threads. */
function placeOf(folder: string): string {
  const drive = distantDrive(folder);
  return drive === undefined ? folder : `${drive} ${folder.charCodeAt(folder.length - 1) % 10}`;
}

/**
 * One question at a time for each place: a few hundred files on a silent drive would else hold all threads that read
 * files. Those that wait behind a question without an answer are given up with it. The latest comes first: a film that is
 * to play doesn't wait until the whole library has been looked at.
 */
const ask = <T>(folder: string, question: () => Promise<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    const name = placeOf(folder);
    const place = places.get(name) ?? { waiting: [] };
    const begin = (): void => {
      const limit = setTimeout(() => {
        place.silence = Object.assign(new Error(`${SILENT}: no answer, '${folder}'`), { code: SILENT });
        reject(place.silence);
        for (const { giveUp } of place.waiting.splice(0)) giveUp(place.silence);
        changed(false);
      }, SILENCE_MS);
      const goOn = (): void => {
        clearTimeout(limit);
        const next = place.waiting.pop();
        if (next) next.begin();
        else places.delete(name);
        if (place.silence) changed(true);
      };
      const answer = question();
      answer.then(resolve, reject);
      answer.then(goOn, goOn);
    };
    if (place.silence) reject(place.silence);
    else if (places.has(name)) place.waiting.push({ begin, giveUp: reject });
    else {
      places.set(name, place);
      begin();
    }
  });

/** Of a file. Rejects also when its drive is silent. */
export async function statInTime(path: string): Promise<Stats> {
  const info = await ask(dirname(path), () => lstat(path));
  // A link may lead to another drive than its neighbours are on.
  return info.isSymbolicLink() ? folderInTime(path) : info;
}

/** Of a folder, which may be a drive of its own. */
export const folderInTime = (path: string): Promise<Stats> => ask(path, () => stat(path));

/** What lies in it. */
export const listInTime = (folder: string): Promise<Dirent[]> =>
  ask(folder, () => readdir(folder, { withFileTypes: true }));

/** Whether the file's byte `at` can be read. Of a drive that sleeps or is gone the system may still know all the files. */
export const canRead = (path: string, at: number): Promise<boolean> =>
  ask(dirname(path), async () => {
    const file = await open(path);
    await file.read(Buffer.alloc(1), 0, 1, at).finally(() => file.close());
  }).then(
    () => true,
    () => false,
  );

const LOOK_MS = 1000;

/**
 * For a job with the file `path`, however long it takes on a slow drive. Rejects when the drive is silent, or falls silent
 * meanwhile: what is left of the job ends once it is back, and must then heed the signal.
 */
export async function whileAnswering<T>(path: string, job: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const look = (): Promise<unknown> =>
    statInTime(path).catch((error: unknown) => {
      if (isSilent(error)) throw error;
    });
  await look();
  const control = new AbortController();
  const { signal } = control;
  const watch = async (): Promise<never> => {
    while (!signal.aborted) {
      await new Promise((goOn) => setTimeout(goOn, LOOK_MS));
      await look();
    }
    throw signal.reason;
  };
  return Promise.race([job(signal), watch()]).finally(() => control.abort());
}
