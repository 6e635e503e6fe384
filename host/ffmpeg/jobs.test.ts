/*
 * Cancels two endless runs at once and expects both to reject, while a short run begun afterwards
 * ends normally.
 */
import { expect, test } from 'vitest';
import { runFfmpeg } from './ffmpeg';
import { kopieAnulowane, sledzKopie, workCopyCancel } from './jobs';

const ENDLESS = '-re -f lavfi -i testsrc2 -f null -'.split(' ');

test('a cancel stops the working copies that run, not those that begin later', async () => {
  // An import is a live binding, so the count before the cancel has to be copied.
  const begun = kopieAnulowane;
  const copies = [0, 1].map(() => runFfmpeg(ENDLESS, undefined, sledzKopie));
  expect([workCopyCancel(), workCopyCancel()]).toEqual([true, true]);
  expect((await Promise.allSettled(copies)).map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(kopieAnulowane).toBe(begun + 2);
  await runFfmpeg('-f lavfi -i testsrc2=d=0.1 -f null -'.split(' '), undefined, sledzKopie);
});
