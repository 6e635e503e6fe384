// Lets the jobs that take noise out of sounds come one after the other, and shows how far they are.
import { U } from '../../base/u';
import { idleJob, showClip, showClips } from '../progress';

export const state = { ...idleJob() };

let last: Promise<unknown> = Promise.resolve();

/** One job after the other, in the order of the user's wishes; the host's news don't say of which sound they are. */
export function inTurn<T>(job: () => Promise<T>): Promise<T> {
  const run = last.then(job);
  last = run.catch(() => {});
  return run;
}

/** Shows how far the host is with `n` sounds. */
export async function underSoundBar<T>(title: string, n: number, job: () => Promise<T>): Promise<T> {
  showClips(state, 'denoiseProgress');
  Object.assign(state, { _progN: n, _progIdx: 0 });
  U.progress.start(title);
  try {
    return await job();
  } finally {
    state._progN = 0;
    U.progress.done();
  }
}

export function toSound(i: number): void {
  state._progIdx = i;
  showClip(state, 0);
}
