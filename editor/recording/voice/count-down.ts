// Gives the speaker time to get ready: 3, 2, 1 over the whole window.
import { byId } from '../../base/window/elements';

const DIGIT_MS = 900;

export const hideCountDown = (): void => void (byId('countDown').hidden = true);

/** Answers whether it came to its end while it was still wanted. */
export async function countDown(isWanted: () => boolean): Promise<boolean> {
  const box = byId('countDown');
  for (const digit of ['3', '2', '1']) {
    box.textContent = digit;
    box.hidden = false;
    await new Promise((next) => setTimeout(next, DIGIT_MS));
    // Another one may be counting by now.
    if (!isWanted()) return false;
  }
  hideCountDown();
  return true;
}
