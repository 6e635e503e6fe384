// Lets only so many slow jobs run at the same time.

/** Returns what starts a job as soon as fewer than `atOnce` others run, in the order of the calls. */
export function turns(atOnce: number): <T>(job: () => Promise<T>) => Promise<T> {
  let free = atOnce;
  const waiting: (() => void)[] = [];
  return async (job) => {
    if (free > 0) free--;
    else await new Promise<void>((start) => waiting.push(start));
    try {
      return await job();
    } finally {
      const startNext = waiting.shift();
      if (startNext) startNext();
      else free++;
    }
  };
}
