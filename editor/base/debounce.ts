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

/** Runs `f` once, with the next picture of the screen: by then the focus has moved where the user sends it. */
export function withNextPicture(f: () => void): () => void {
  let isComing = false;
  return () => {
    if (isComing) return;
    isComing = true;
    requestAnimationFrame(() => {
      isComing = false;
      f();
    });
  };
}
