// Reads several files at once, without any of them waiting for the conversion of another.

/** Runs what may take minutes. */
export type LongTurn = <T>(work: () => Promise<T>) => Promise<T>;

/** For a file that comes alone. */
export const atOnce: LongTurn = (work) => work();

/** More would only wait for the disk and the decoders. */
const LANES = 4;

/**
 * Starts the jobs in their order, several at a time. What a job gives to its turn waits until all others are as far or
 * done, and then runs alone.
 */
export async function quickFirst<T>(
  items: readonly T[],
  job: (item: T, i: number, turn: LongTurn) => Promise<void>,
): Promise<void> {
  const jobs: Promise<void>[] = [];
  let begin!: () => void;
  let last: Promise<unknown> = new Promise<void>((resolve) => (begin = resolve));
  const lane = async (): Promise<void> => {
    while (jobs.length < items.length) {
      const i = jobs.length;
      await new Promise<void>((goOn) => {
        const turn: LongTurn = (work) => {
          goOn();
          const mine = last.then(work);
          last = mine.catch(() => {});
          return mine;
        };
        jobs[i] = job(items[i], i, turn);
        void jobs[i].then(goOn, goOn);
      });
    }
  };
  await Promise.all(Array.from({ length: LANES }, lane));
  begin();
  await Promise.all(jobs);
}
