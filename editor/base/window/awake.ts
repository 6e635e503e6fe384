// Keeps the computer from falling asleep while something long runs.

/** Where the system allows it, and while the window can be seen. */
export async function awake<Result>(work: () => Promise<Result>): Promise<Result> {
  const locks: Promise<WakeLockSentinel | null>[] = [];
  const hold = (): void => void locks.push(navigator.wakeLock.request('screen').catch(() => null));
  hold();
  // The browser lets go when it hides the window.
  document.addEventListener('visibilitychange', hold);
  try {
    return await work();
  } finally {
    document.removeEventListener('visibilitychange', hold);
    for (const lock of locks) void lock.then((held) => held?.release());
  }
}
