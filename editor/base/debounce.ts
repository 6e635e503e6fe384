// Lets a burst of calls end in one.

/** Runs `f` once, `ms` after the last call, with that call's arguments. */
export function debounce<Args extends unknown[]>(
  f: (...args: Args) => void,
  ms: number,
): (...args: Args) => void {
  let waiting: ReturnType<typeof setTimeout> | undefined;
  return (...args) => {
    clearTimeout(waiting);
    waiting = setTimeout(() => f(...args), ms);
  };
}
