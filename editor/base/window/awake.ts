// Keeps the computer from falling asleep while something long runs.

/** Where the system allows it, and while the window can be seen. It may sleep again after the answer was called. */
export function stayAwake(): () => void {
  const locks: Promise<WakeLockSentinel | null>[] = [];
  const hold = (): void => void locks.push(navigator.wakeLock.request('screen').catch(() => null));
  hold();
  // The browser lets go when it hides the window.
  document.addEventListener('visibilitychange', hold);
  return () => {
    document.removeEventListener('visibilitychange', hold);
    for (const lock of locks) void lock.then((held) => held?.release());
  };
}
