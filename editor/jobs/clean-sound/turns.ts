// Lets the jobs that take noise out of sounds come one after the other.

let last: Promise<unknown> = Promise.resolve();

/**
 * One job after the other, in the order of the user's wishes; the host's news don't say of which sound they are. Unlike
 * with `turns` none begins within the call: wishes that come together all see the film as it was.
 */
export function inTurn<T>(job: () => Promise<T>): Promise<T> {
  const run = last.then(job);
  last = run.catch(() => {});
  return run;
}
