// Asks about files, some of which lie on drives that never answer: a network's that is gone, a disk that hangs.
import type { Dirent, Stats } from 'node:fs';
import { lstat, open, readdir, stat } from 'node:fs/promises';
import { dirname } from 'node:path';

/** Milliseconds within which also a disk answers that has to wake up. */
export const SILENCE_MS = 15_000;

/** The error's code, which some systems give by themselves. */
export const SILENT = 'ETIMEDOUT';

export const isSilent = (error: unknown): boolean => (error as NodeJS.ErrnoException).code === SILENT;

let changed = (_isBack: boolean): void => {};
/** For when a drive is given up, and when it is back. */
export const onDrivesChanged = (f: typeof changed): void => void (changed = f);

/** The last question at each place that is being asked. It ends with the answer, and rejects when none comes in time. */
const asked = new Map<string, Promise<void>>();

/**
 * One question at a time for each place: a few hundred files on a silent drive would else hold all threads that read
 * files. Those that wait behind a question without an answer are given up with it.
 */
async function ask<T>(place: string, question: () => Promise<T>): Promise<T> {
  let answer!: Promise<T>;
  const inTime = () =>
    new Promise<void>((goOn, giveUp) => {
      let isLate = false;
      const limit = setTimeout(() => {
        isLate = true;
        giveUp(Object.assign(new Error(`${SILENT}: no answer, '${place}'`), { code: SILENT }));
        changed(false);
      }, SILENCE_MS);
      const end = (): void => {
        clearTimeout(limit);
        goOn();
        if (isLate || asked.get(place) === turn) asked.delete(place);
        if (isLate) changed(true);
      };
      answer = question();
      answer.then(end, end);
    });
  const turn = (asked.get(place) ?? Promise.resolve()).then(inTime);
  asked.set(place, turn);
  await turn;
  return answer;
}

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
