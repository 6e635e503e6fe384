// What a held key repeats is one undo step.
import { S } from '../../model/s';

let release = (): void => {};

/** Ends the step of the key that is held. */
export const releaseHeld = (): void => release();

export function whileHeld(press: KeyboardEvent, change: () => void): void {
  if (!press.repeat) {
    release();
    S.beginGesture();
    const holding = new AbortController();
    const page = press.view!;
    release = () => {
      release = () => {};
      holding.abort();
      S.endGesture();
    };
    for (const end of ['keyup', 'blur']) page.addEventListener(end, release, { signal: holding.signal });
  }
  change();
}
